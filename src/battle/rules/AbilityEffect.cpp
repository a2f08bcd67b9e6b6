#include "battle/rules/AbilityEffect.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "engine/math/Exact.hpp"

#include <algorithm>

namespace {

using Kind = Btl::Condition;
using Invocation = AbilityEffectBase::Invocation;
using Owner = ConditionManager::Owner;

ConditionManager& Conditions() {
    return *BattleManager::Instance()->conditionManager;
}

Owner OwnerOf(const Invocation& invocation) {
    return {invocation.ownerTeam.isLocalTeam, invocation.ownerIndex};
}

/// Whether the target can be reached by an effect of this kind.
bool Passes(const Invocation& invocation, const CharacterBase& target, Kind kind, float param) {
    return Conditions().PassImmuneAndResist({.attribute = invocation.attribute, .testEffectKinds = {kind}}, param,
                                            target.teamManager->isLocalTeam, target.charaIndex, OwnerOf(invocation));
}

/// More than it lacks is worth nothing.
std::int32_t ScoreHeal(const CharacterBase& target, std::int32_t heal) {
    return std::min(target.variableStatus().maxHealth - target.variableStatus().Health(), heal);
}

std::int32_t HealValue(const Invocation& invocation, const CharacterBase& target, bool byValue, bool byRate) {
    return Calculator::Damage::CalcHealValue(byValue ? invocation.param : 0, byRate ? invocation.param : 0,
                                             *target.teamManager->status, target.charaIndex);
}

}

std::uint32_t AbilityEffectAttachCondition::OwnAttribute() const {
    if (!asGameLogicCondition)
        return 0;
    return AbilityEffectGroup::GameLogicChanges | (asTeamCondition ? 0 : AbilityEffectGroup::PassTheTurn);
}

bool AbilityEffectAttachCondition::IsIgnoreAbilityCanMove() const {
    return std::ranges::any_of(attachConditionInfo, [](const auto& line) { return line.kind == Kind::Clench; });
}

ConditionManager::AttachEffect AbilityEffectAttachCondition::MakeAttachEffect(const Invocation& invocation) const {
    ConditionManager::AttachEffect effect{.attribute = invocation.attribute,
                                          .attachConditionInfo = attachConditionInfo,
                                          .baseDuration = invocation.duration,
                                          .consumptionTiming = consumption,
                                          .consumableCount = consumableCount,
                                          .removeByChanging = removeByChanging,
                                          .icon = icon};
    for (const ConditionManager::ConditionBasicInfo& line : attachConditionInfo)
        if (line.subType == ConditionSubType::Effect)
            effect.testEffectKinds.push_back(line.kind);
    return effect;
}

std::int32_t AbilityEffectAttachCondition::BuffedDuration(const Invocation& invocation) const {
    return Calculator::Condition::BuffedDuration(MakeAttachEffect(invocation), OwnerOf(invocation));
}

std::int32_t AbilityEffectAttachCondition::OnScoreEffect(const Invocation& invocation, const CharacterBase&) const {
    constexpr int MOST_TURNS = 1000; // of a condition without lines, which never ends
    const std::int32_t weight = invocation.attribute & AbilityEffectGroup::Condition ? 5 : 2;
    return weight * (std::min(BuffedDuration(invocation), MOST_TURNS) + 1);
}

EffectResult AbilityEffectAttachCondition::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    const ConditionManager::AttachEffect effect = MakeAttachEffect(invocation);
    const bool isLocal = target.teamManager->isLocalTeam;
    const bool isAttached = asTeamCondition
                                ? Conditions().TryAttachToTeam(effect, invocation.param, isLocal, OwnerOf(invocation))
                                : Conditions().TryAttachToCharacter(effect, invocation.param, isLocal,
                                                                    target.charaIndex, OwnerOf(invocation));
    const bool hasFallen = target.variableStatus().IsDead() && !target.teamManager->IsClench(target.charaIndex);
    if (hasFallen && !asTeamCondition && !asGameLogicCondition) // by the same blow: nobody need hear of it
        return EffectResult::NoTarget;
    return isAttached ? EffectResult::Affected : EffectResult::Failed;
}

void AbilityEffectAttachCondition::OnInvokeGameLogic(const Invocation& invocation) const {
    Conditions().AttachToGameLogic(MakeAttachEffect(invocation), invocation.param, OwnerOf(invocation));
}

EffectResult AbilityEffect_AttachClench::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    if (!target.teamManager->IsClench(target.charaIndex))
        target.variableStatus().clenchHeal = 0; // of one that wore off before it was needed
    const EffectResult result = AbilityEffectAttachCondition::OnInvoke(invocation, target);
    if (result == EffectResult::Affected && target.teamManager->GetCharacterInQueue(0, true) == &target)
        target.variableStatus().clenchHeal += HealValue(invocation, target, healByValue, healByRate);
    return result;
}

std::int32_t AbilityEffect_AttachClench::OnScoreEffect(const Invocation& invocation,
                                                       const CharacterBase& target) const {
    return AbilityEffectAttachCondition::OnScoreEffect(invocation, target) +
           ScoreHeal(target, HealValue(invocation, target, healByValue, healByRate));
}

std::vector<std::uint32_t> AbilityEffectRemoveCondition::FindRemovable(const Invocation& invocation,
                                                                       const CharacterBase& target) const {
    const bool isLocal = target.teamManager->isLocalTeam;
    const auto count = std::size_t(std::max(0, Exact::TruncateTo<std::int32_t>(invocation.param)));
    std::vector<std::uint32_t> found;
    for (const auto& condition : removeTeamCondition ? Conditions().GetTargetConditions(isLocal)
                                                     : Conditions().GetTargetConditions(isLocal, target.charaIndex))
        if (found.size() < count && condition.IsAffecting() &&
            std::ranges::find(removeTargetAttributes, condition.attribute) != removeTargetAttributes.end())
            found.push_back(condition.attribute);
    return found;
}

EffectResult AbilityEffectRemoveCondition::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    const int removed = Conditions().Remove(removeTargetAttributes, Exact::TruncateTo<std::int32_t>(invocation.param),
                                            target.teamManager->isLocalTeam,
                                            removeTeamCondition ? std::nullopt : std::optional(target.charaIndex));
    return removed < 1 ? EffectResult::NoEffect : EffectResult::Affected;
}

void AbilityEffectRemoveCondition::OnRemoveGameLogic() const {
    Conditions().RemoveGameLogic(removeTargetAttributes, removeTeamCondition);
}

EffectResult AbilityEffectControlCoolTime::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    if (!isReduction && !Passes(invocation, target, Kind::SupportCoolTime, invocation.param))
        return EffectResult::Failed;
    const auto turns = Exact::TruncateTo<std::int32_t>(invocation.param);
    bool hasChanged = false;
    for (VariableCharacterStatus& character : target.teamManager->status->variableCharaStatus) {
        // Who has just helped waits from the end of this turn on, which takes one off what is counted here.
        const std::int32_t rest =
            character.supportSkillCoolTime < 0 ? character.supportDefaultCool + 1 : character.supportSkillCoolTime;
        const std::int32_t changed = std::max(rest + (isReduction ? -turns : turns), 0);
        hasChanged |= std::exchange(character.supportSkillCoolTime, changed) != changed;
    }
    return hasChanged ? EffectResult::Affected : EffectResult::NoEffect;
}

EffectResult AbilityEffectInstantCosmo::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    if ((controlCosmoKind & (downA | downB | downC)) && !Passes(invocation, target, Kind::InstantCosmo, 0))
        return EffectResult::Failed;
    const auto count = Exact::TruncateTo<std::int32_t>(invocation.param);
    VariableTeamStatus& team = target.teamManager->status->variableTeamStatus;
    bool hasChanged = false;
    for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C}) {
        const bool isUp = controlCosmoKind & (upA << int(type)), isDown = controlCosmoKind & (downA << int(type));
        const std::int32_t difference = count * (int(isUp) - int(isDown));
        hasChanged |= difference != 0; // also when the side can't hold more
        team.SetCosmo(type, team.CosmoByType(type) + difference);
    }
    return hasChanged ? EffectResult::Affected : EffectResult::NoEffect;
}

EffectResult AbilityEffect_ForceCharacterChange::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    if (target.variableStatus().IsDead())
        return EffectResult::NoEffect;
    if (!Passes(invocation, target, Kind::ForceChange, invocation.param))
        return EffectResult::Failed;
    TeamManager& team = *target.teamManager;
    team.status->reservedForceChange = true;
    const auto disable = [&](int charaIndex) {
        Conditions().AttachToCharacter(
            {.attribute = invocation.attribute,
             .attachConditionInfo = {{Kind::DisableByForceChange, ConditionSubType::Effect, 1}},
             .baseDuration = invocation.duration,
             .removeByChanging = true},
            invocation.param, team.isLocalTeam, charaIndex, OwnerOf(invocation));
    };
    disable(target.charaIndex);
    if (disableChangedCharacter && team.status->GetAliveCharacterNum() > 1)
        disable(team.PositionIndexToCharacterIndex(1));
    return EffectResult::Affected;
}

EffectResult AbilityEffect_Heal::OnInvoke(const Invocation& invocation, CharacterBase& target) const {
    using enum VariableCharacterStatus::HealthUpdateReason;
    const std::int32_t heal = HealValue(invocation, target, healByValue, healByRate);
    const bool isInActionPhase = BattleManager::Instance()->currentFlowRole() == FlowRole::ActionsPhase;
    return target.teamManager->Heal(target.charaIndex, heal, isInActionPhase ? HealedInActionPhase : Healed) < 1
               ? EffectResult::NoEffect
               : EffectResult::Affected;
}

std::int32_t AbilityEffect_Heal::OnScoreEffect(const Invocation& invocation, const CharacterBase& target) const {
    return ScoreHeal(target, HealValue(invocation, target, healByValue, healByRate));
}
