#include "battle/rules/AbilityManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"

#include <algorithm>
#include <optional>

namespace {

constexpr int POSITIONS = 6, FIRST_BACKUP = 3;

template <class Visit>
void VisitPositions(AbilityManager::TriggerTargetRange range, Visit&& visit) {
    for (int position = 0; position < POSITIONS; position++)
        if (range & (1U << position))
            visit(position);
}

std::int32_t HealthPercent(const TeamManager& team) {
    const VariableCharacterStatus& active = team.activeChara().variableStatus();
    return std::int32_t(float(active.Health()) / float(active.maxHealth) * 100);
}

std::int32_t DownCount(const TeamManager& team) {
    return std::int32_t(team.charaList.size()) - team.status->GetAliveCharacterNum();
}

}

void AbilityManager::TriggerPassives(TriggerTargetRange range, AbilityTrigger trigger) {
    const BattleManager& battle = *BattleManager::Instance();
    AbilityManager& first = battle.GetTeam(battle.HasInitiativeInThisTurn()).abilityManager;
    AbilityManager& second = first.teamManager.OpponentTeam->abilityManager;
    const std::int32_t ofFirst = first.GetPassiveTriggerParameter(trigger);
    const std::int32_t ofSecond = second.GetPassiveTriggerParameter(trigger);
    VisitPositions(range, [&](int position) {
        first.TriggerAbilitiesAt(position, trigger, ofFirst);
        second.TriggerAbilitiesAt(position, trigger, ofSecond);
    });
}

void AbilityManager::TriggerAbilitiesOf(TriggerTargetRange range, AbilityTrigger trigger) {
    const std::int32_t parameter = GetPassiveTriggerParameter(trigger);
    VisitPositions(range, [&](int position) { TriggerAbilitiesAt(position, trigger, parameter); });
}

void AbilityManager::TriggerRuleAbilitiesOf(TriggerTargetRange range, std::int32_t abilityId) {
    VisitPositions(range, [&](int position) {
        if (CharacterBase* const owner = teamManager.GetCharacterInQueue(position, true))
            for (AbilityHolder& ability : ruleAbilities)
                if (ability.abilityId == abilityId)
                    for (AbilityEffectHolder& holder : ability.effectHolders)
                        (void)Invoke(holder, owner, 1);
    });
}

const AbilityHolder* AbilityManager::FindAbility(int charaIndex, CosmoType chargeSkill) const {
    const auto found = std::ranges::find_if(abilities, [&](const AbilityHolder& ability) {
        return ability.ownerIndex == charaIndex && ability.chargeSkill == chargeSkill;
    });
    return found == abilities.end() ? nullptr : &*found;
}

std::int32_t AbilityManager::GetPassiveTriggerParameter(AbilityTrigger trigger) const {
    const TeamStatus& status = *teamManager.status;
    switch (trigger) {
    case AbilityTrigger::Standby:
    case AbilityTrigger::StandbyPostProcess:
    case AbilityTrigger::Commanded:
    case AbilityTrigger::TurnEnd:
        return BattleManager::Instance()->currentTurn;
    case AbilityTrigger::AnyCosmo: {
        const VariableTeamStatus& team = status.variableTeamStatus;
        return std::max(
            {team.CosmoByType(CosmoType::A), team.CosmoByType(CosmoType::B), team.CosmoByType(CosmoType::C)});
    }
    case AbilityTrigger::PlayerHealthRate:
        return HealthPercent(teamManager);
    case AbilityTrigger::EnemyHealthRate:
        return HealthPercent(*teamManager.OpponentTeam);
    case AbilityTrigger::ProcChargeSkill:
    case AbilityTrigger::Hit:
    case AbilityTrigger::Critical:
        return status.GetAttackChargeSkillStatus(teamManager.activeCharaIndex).abilityId;
    case AbilityTrigger::CounterSpeed:
        return BattleManager::Instance()->sequenceManager->CounterTargetSpeed();
    case AbilityTrigger::PlayerDown:
        return DownCount(teamManager);
    case AbilityTrigger::EnemyDown:
        return DownCount(*teamManager.OpponentTeam);
    default:
        return 0;
    }
}

void AbilityManager::TriggerAbilitiesAt(int position, AbilityTrigger trigger, std::int32_t parameter) {
    const bool isBackup = position >= FIRST_BACKUP;
    CharacterBase* const owner = isBackup ? nullptr : teamManager.GetCharacterInQueue(position, true);
    if (!isBackup && !owner)
        return;
    // A charge skill's own abilities work only while it is used, by the cosmos spent on it.
    const FlushTiming first = teamManager.isLocalTeam ? FlushTiming::Backup4_local : FlushTiming::Backup4_enemy;
    std::optional<ToldAt> timing;
    if (isBackup)
        timing.emplace(FlushTiming(int(first) + position - FIRST_BACKUP));
    const ConditionFlag flag = teamManager.status->currentConditionFlag;
    const bool usesSkill =
        owner && flag.Has(ConditionFlag::ChargeSkill) && owner->charaIndex == teamManager.activeCharaIndex;
    const CosmoType used = usesSkill ? flag.ToChargeSkill() : CosmoType::None;
    const auto spent = std::size_t(std::min(flag.ToCosmo(), 7));
    bool hasWorked = false;
    for (AbilityHolder& ability : abilities) {
        const bool isTheirs = owner ? ability.ownerIndex == owner->charaIndex
                                    : ability.ownerCharacterIndexInBackup == position - FIRST_BACKUP;
        const bool isOfSkill = ability.chargeSkill != CosmoType::None;
        if (isTheirs && (!isOfSkill || ability.chargeSkill == used))
            for (AbilityEffectHolder& holder : ability.effectHolders)
                hasWorked |= CheckAndInvokeAbility(holder, owner, trigger, parameter, isOfSkill ? spent : 1);
    }
    const BattleManager& battle = *BattleManager::Instance();
    if (hasWorked && isBackup && !battle.conditionManager->areIconsHidden)
        battle.audience->OnHelp(teamManager, position);
}

bool AbilityManager::IsInPosition(const AbilityEffectHolder& holder, const CharacterBase& owner) const {
    const bool isLeaving = holder.trigger->trigger == AbilityTrigger::ChangeOut;
    const bool isActive = owner.charaIndex == (isLeaving ? teamManager.beforeCharaIndex : teamManager.activeCharaIndex);
    switch (holder.triggerPosition) {
    case TriggerPosition::Anywhere:
        return true;
    case TriggerPosition::Active:
        return isActive;
    case TriggerPosition::Inactive:
        return !isActive;
    case TriggerPosition::NEVER:
        break;
    }
    return false;
}

bool AbilityManager::CheckAndInvokeAbility(AbilityEffectHolder& holder, CharacterBase* owner, AbilityTrigger trigger,
                                           std::int32_t parameter, std::size_t cosmo) {
    const bool canAct =
        !owner || teamManager.CanDoSomething(owner->charaIndex) || holder.effect->IsIgnoreAbilityCanMove();
    const bool isInvoked = canAct && (!owner || IsInPosition(holder, *owner)) &&
                           holder.trigger->Evaluate(trigger, parameter, holder.triggerState) &&
                           (holder.invokableCount < 1 || holder.invocationCount < holder.invokableCount);
    if (isInvoked)
        (void)Invoke(holder, owner, cosmo);
    return isInvoked;
}

AbilityEffectBase::Invocation AbilityManager::MakeInvocation(const AbilityEffectHolder& holder,
                                                             const CharacterBase* owner, std::size_t cosmo) const {
    const ConditionManager::Owner side{teamManager.isLocalTeam, owner ? owner->charaIndex : -1};
    return {.param = Calculator::Condition::BuffedArgument(holder.attribute, holder.paramsByCosmo[cosmo], side),
            .duration = holder.durationByCosmo[cosmo],
            .attribute = holder.attribute,
            .ownerTeam = teamManager,
            .ownerIndex = side.index};
}

EffectResult AbilityManager::Invoke(AbilityEffectHolder& holder, CharacterBase* owner, std::size_t cosmo) {
    ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    AbilityEffectBase::Invocation invocation = MakeInvocation(holder, owner, cosmo);
    holder.invocationCount++;
    conditions.InitRemoveGameLogicCondition();
    EffectResult result = EffectResult::NoTarget; // or that of the first one who is reached
    for (CharacterBase* const target : holder.target.GetTargetCharacters(teamManager, owner)) {
        const EffectResult ofTarget = holder.effect->OnInvoke(invocation, *target);
        if (result == EffectResult::NoTarget)
            result = ofTarget;
    }
    if (conditions.HasRemoveGameLogicCondition())
        holder.effect->OnRemoveGameLogic();
    if (holder.attribute & AbilityEffectGroup::GameLogicChanges) {
        if (!owner)
            invocation.ownerIndex = teamManager.activeCharaIndex;
        holder.effect->OnInvokeGameLogic(invocation);
    }
    const BattleManager& battle = *BattleManager::Instance();
    if (!conditions.areIconsHidden) // nobody hears of what a battle begins with
        battle.audience->OnAbility(teamManager, holder, result, battle.abilitiesTold);
    return result;
}

AbilityManager::ToldAt::ToldAt(FlushTiming timing)
    : before(std::exchange(BattleManager::Instance()->abilitiesTold, timing)) {}

AbilityManager::ToldAt::~ToldAt() {
    BattleManager::Instance()->abilitiesTold = before;
}
