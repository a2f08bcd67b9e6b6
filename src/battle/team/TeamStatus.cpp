#include "battle/team/TeamStatus.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

using Calculator::Damage;

void TeamStatus::OnReceiveEvent(const EventParam& param) {
    if (param.flow == FlowRole::Init)
        Init();
}

void TeamStatus::Init() {
    bool& areIconsHidden = BattleManager::Instance()->conditionManager->areIconsHidden;
    areIconsHidden = true;
    teamManager->abilityManager.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::Init);
    if (teamManager->isLocalTeam)
        for (const std::int32_t id : BattleManager::Instance()->battleSetting.GetEventBoostAbilityID())
            teamManager->abilityManager.TriggerRuleAbilitiesOf(AbilityManager::BattleMembers, id);
    areIconsHidden = false;
    reservedForceChange = false;
    for (std::size_t i = 0; i < variableCharaStatus.size(); i++)
        variableCharaStatus[i].Reset(*this, int(i));
}

int TeamStatus::GetAliveCharacterNum() const {
    int alive = 0;
    for (std::size_t i = 0; i < variableCharaStatus.size(); i++)
        alive += !variableCharaStatus[i].IsDead() || teamManager->IsClench(int(i));
    return alive;
}

float TeamStatus::Buff(int charaIndex, Btl::Condition kind) const {
    return BattleManager::Instance()->conditionManager->GetValue(teamManager->isLocalTeam, charaIndex, kind);
}

RandomGenerator& TeamStatus::Random() const {
    return teamManager->syncRandom;
}

void TeamStatus::UpdateCosmo() {
    VariableTeamStatus& team = variableTeamStatus;
    std::vector<std::int32_t> next(team.cosmoLibraryHoldIndices.size(), -1);
    for (std::int32_t& index : next)
        index = ChooseValidCosmoIndex(next);
    team.cosmoLibraryHoldIndices = next;
    for (const std::int32_t index : next)
        if (index >= 0 && std::size_t(index) < team.cosmoLibrary.size()) {
            const CosmoType type = team.cosmoLibrary[std::size_t(index)];
            team.SetCosmo(type, team.CosmoByType(type) + 1);
        }
}

std::int32_t TeamStatus::ChooseValidCosmoIndex(const std::vector<std::int32_t>& next) {
    using enum VariableTeamStatus::NextCosmoSelectingMethod;
    VariableTeamStatus& team = variableTeamStatus;
    const auto size = std::int32_t(team.cosmoLibrary.size());
    const auto isChosen = [&](std::int32_t index) { return std::ranges::count(next, index) > 0; };
    const auto after = [&](std::int32_t limit) {
        return team.cosmoLibraryNextIndex + 1 < limit ? team.cosmoLibraryNextIndex + 1 : 0;
    };
    if (team.nextCosmoSelectingMethod == Fixed)
        return team.cosmoLibraryNextIndex = after(std::int32_t(next.size()));
    if (std::ranges::count_if(next, [](std::int32_t index) { return index >= 0; }) >= size)
        return -1; // the library is shorter than what a turn supplies
    do
        team.cosmoLibraryNextIndex = team.nextCosmoSelectingMethod == AtRandom ? Random().Next(0, size) : after(size);
    while (isChosen(team.cosmoLibraryNextIndex));
    return team.cosmoLibraryNextIndex;
}

void TeamStatus::UpdateCoolTime() {
    for (std::size_t i = 0; i < variableCharaStatus.size(); i++) {
        VariableCharacterStatus& character = variableCharaStatus[i];
        if (int(i) == teamManager->activeCharaIndex)
            continue;
        if (character.supportSkillCoolTime > 0)
            character.supportSkillCoolTime--;
        else if (character.supportSkillCoolTime < 0)
            character.supportSkillCoolTime = character.supportDefaultCool;
    }
}

const SkillStatus& TeamStatus::GetAttackChargeSkillStatus(int charaIndex) const {
    const CosmoType type = currentConditionFlag.Has(ConditionFlag::ChargeSkillC)   ? CosmoType::C
                           : currentConditionFlag.Has(ConditionFlag::ChargeSkillB) ? CosmoType::B
                                                                                   : CosmoType::A;
    return variableCharaStatus.at(std::size_t(charaIndex)).GetChageSkillStatus(type);
}

void TeamStatus::MarkConditionFlag() {
    const int active = teamManager->activeCharaIndex;
    TeamStatus& opponent = *teamManager->OpponentTeam->status;
    const int target = opponent.teamManager->activeCharaIndex;
    const SkillStatus& skill = GetAttackChargeSkillStatus(active);
    const std::int32_t effect = Damage::BaseAttributeEffect(skill, opponent, target);
    if (effect != AttributeCorrelation::DefaultCoeficcientOnAttribute)
        currentConditionFlag.Add(effect < AttributeCorrelation::DefaultCoeficcientOnAttribute
                                     ? ConditionFlag::Disadvantage
                                     : ConditionFlag::Advantage);
    if (!currentConditionFlag.Has(ConditionFlag::AttackHit))
        return;

    Stats::Manager& stats = teamManager->statsMgr;
    const Tutorial* const tutorial = BattleManager::Instance()->tutorial.get();
    const bool isManaged = tutorial && tutorial->IsManagedDamage();
    if (isManaged ? tutorial->IsForcedCritical()
                  : Damage::IsCritical(skill, currentConditionFlag.ToCosmo(), *this, active)) {
        currentConditionFlag.Add(ConditionFlag::Critical);
        stats.AddPhaseLog(Stats::Counter::OccurredCritical);
    }
    const bool isSure =
        currentConditionFlag & (ConditionFlag::Critical | ConditionFlag::Counter | ConditionFlag::ChargeSkillSSA);
    if (isManaged ? tutorial->IsForcedDodge()
                  : !isSure && opponent.teamManager->CanMove(target) && Damage::IsDodged(opponent, target)) {
        opponent.currentConditionFlag.Add(ConditionFlag::Dodge);
        opponent.teamManager->statsMgr.AddPhaseLog(Stats::Counter::DodgeSucceeded);
    } else if (effect != AttributeCorrelation::DefaultCoeficcientOnAttribute) {
        stats.AddPhaseLog(effect > AttributeCorrelation::DefaultCoeficcientOnAttribute
                              ? Stats::Counter::OccurredWeak
                              : Stats::Counter::OccurredResist);
    }
}

TeamStatus::DamageReactionType TeamStatus::JudgeReaction(int targetCharaIndex) {
    if (currentConditionFlag.Has(ConditionFlag::Dodge))
        return DamageReactionType::Dodge;
    const VariableCharacterStatus& target = variableCharaStatus.at(std::size_t(targetCharaIndex));
    if (!target.IsDead())
        return reservedForceChange ? DamageReactionType::ForceChange : DamageReactionType::Damaged;
    const bool isClench = teamManager->IsClench(targetCharaIndex);
    if (!isClench)
        teamManager->Fall(targetCharaIndex, DeathCause::NormalDamage);
    return isClench || GetAliveCharacterNum() > 0 ? DamageReactionType::Dead : DamageReactionType::DeadFinish;
}

std::int32_t TeamStatus::GetChargeSkillSpeedValue(int charaIndex, CosmoType type) const {
    return Has(charaIndex) ? variableCharaStatus[std::size_t(charaIndex)].GetChageSkillStatus(type).speed : 1;
}

std::int32_t TeamStatus::GetChargeSkillSpeed(int charaIndex, CosmoType type) const {
    const auto kind = Btl::Condition(std::int32_t(Btl::Condition::SpeedChargeSkillA) + std::int32_t(type));
    return std::clamp(GetChargeSkillSpeedValue(charaIndex, type) + std::int32_t(Buff(charaIndex, kind)), 1, 9);
}
