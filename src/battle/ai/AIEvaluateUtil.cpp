/*
 * Estimates for the AI what one skill of one character would bring. Most scores go through
 * VisitTargets, which finds the ability behind the skill and hands each effect of the wanted class
 * to a visitor, once for every target it would reach; the visitor adds up a sum. Damage, Advantage
 * and CanProcSkill ask the calculator or the team directly. The sums are 0 when the skill has no
 * ability.
 */
#include "battle/ai/AIEvaluateUtil.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "engine/math/Exact.hpp"

#include <algorithm>

using Kind = Btl::Condition;

AIEvaluateUtil::AIEvaluateUtil(TeamManager& team, int charIndex, CosmoType skill)
    : team(team), charIndex(charIndex), skill(skill), owner(team.GetCharacter(charIndex)) {}

template <class Effect, class Visit>
void AIEvaluateUtil::VisitTargets(Visit&& visit) const {
    const AbilityHolder* const ability = team.abilityManager.FindAbility(charIndex, skill);
    if (!ability)
        return;
    for (const AbilityEffectHolder& holder : ability->effectHolders)
        if (const auto* const effect = dynamic_cast<const Effect*>(holder.effect.get())) {
            // One invocation serves all targets of the effect. Since the visitor runs per target,
            // an effect that reaches three characters is scored three times.
            const Invocation invocation = team.abilityManager.MakeInvocation(holder, &owner, 1);
            for (const CharacterBase* const target : holder.target.GetTargetCharacters(team, &owner))
                visit(*effect, holder, invocation, *target);
        }
}

std::int32_t AIEvaluateUtil::Damage() const {
    const SkillStatus& status = owner.variableStatus().GetChageSkillStatus(skill);
    if (!IsDamageSkill(status.attackType))
        return 0;
    // The charge counts just for the active character; a supporter's skill is reckoned with 0.
    const int cosmo = charIndex == team.activeCharaIndex ? team.status->variableTeamStatus.CosmoByType(skill) : 0;
    return Exact::TruncateTo<std::int32_t>(
        std::min(Calculator::Damage::PureDamage(status, cosmo, false, *team.status, charIndex, false),
                 Calculator::Damage::MAX_DAMAGE));
}

std::int32_t AIEvaluateUtil::Heal() const {
    std::int32_t sum = 0;
    VisitTargets<AbilityEffect_Heal>(
        [&](const auto& effect, const auto&, const Invocation& invocation, const CharacterBase& target) {
            sum += effect.OnScoreEffect(invocation, target);
        });
    return sum;
}

std::int32_t AIEvaluateUtil::Advantage(const TeamManager& targetTeam, int targetIndex) const {
    return Calculator::Damage::BaseAttributeEffect(owner.variableStatus().GetChageSkillStatus(skill),
                                                   *targetTeam.status, targetIndex);
}

bool AIEvaluateUtil::CanProcSkill() const {
    // For a supporter the question is about the character alone, and the skill plays no part in
    // it.
    return charIndex == team.activeCharaIndex ? team.CanProcSkill(skill) : team.CanSupportSkillChange(charIndex);
}

std::int32_t AIEvaluateUtil::EvaluateAttachCount(std::uint32_t attributes) const {
    std::int32_t sum = 0;
    VisitTargets<AbilityEffectAttachCondition>([&](const auto& effect, const AbilityEffectHolder& holder,
                                                   const Invocation& invocation, const CharacterBase& target) {
        // All the groups asked for must be present, while further ones do no harm. A holder that
        // has just one of the two is passed over.
        if ((holder.attribute & attributes) == attributes)
            sum += effect.OnScoreEffect(invocation, target);
    });
    // A forced change is no AbilityEffectAttachCondition, so the visit above misses it. It adds
    // its fixed score once per effect, however many targets it has.
    if (const AbilityHolder* const ability = team.abilityManager.FindAbility(charIndex, skill))
        for (const AbilityEffectHolder& holder : ability->effectHolders)
            if ((holder.attribute & attributes) == attributes &&
                dynamic_cast<const AbilityEffect_ForceCharacterChange*>(holder.effect.get()))
                sum += AbilityEffect_ForceCharacterChange::SCORE;
    return sum;
}

template <class IsMeant>
std::int32_t AIEvaluateUtil::IncreaseEffectValue(TargetSide otherSide, IsMeant&& isMeant) const {
    const ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    double sum = 0;
    VisitTargets<AbilityEffectAttachCondition>([&](const auto& effect, const AbilityEffectHolder& holder,
                                                   const Invocation& invocation, const CharacterBase& target) {
        if (holder.target.side == otherSide)
            return;
        // Counts just what the effect adds to what is still to come. With param 100 and a duration
        // of 3 the amount is 300: a target with 120 remaining adds 180, and one with 350 adds 0
        // rather than a negative number that would eat into the gain from others.
        const double amount = std::trunc(double(invocation.param) * effect.BuffedDuration(invocation));
        for (const ConditionManager::ConditionBasicInfo& line : effect.attachConditionInfo)
            if (isMeant(line.kind))
                sum += std::max(0.0, amount - std::trunc(conditions.GetRemainedHealthChangeValue(
                                                  target.teamManager->isLocalTeam, target.charaIndex, line.kind)));
    });
    return Exact::TruncateTo<std::int32_t>(std::min(sum, Calculator::Damage::MAX_DAMAGE));
}

std::int32_t AIEvaluateUtil::IncreaseSlipValue() const {
    // The side named here is the one left out, so slip damage aimed at the own side is no gain.
    // For regeneration it is the other way round.
    return IncreaseEffectValue(TargetSide::Own,
                               [](Kind kind) { return Btl::IsSlipDamage(kind) || kind == Kind::Hellfire; });
}

std::int32_t AIEvaluateUtil::IncreaseHealthRegenValue() const {
    return IncreaseEffectValue(TargetSide::Another, [](Kind kind) { return kind == Kind::HealthRegeneration; });
}

std::int32_t AIEvaluateUtil::EvaluateRemoveCount(std::initializer_list<std::uint32_t> attributes) const {
    constexpr std::int32_t REMOVE_SCORE = 10;
    std::int32_t sum = 0;
    VisitTargets<AbilityEffectRemoveCondition>(
        [&](const auto& effect, const auto&, const Invocation& invocation, const CharacterBase& target) {
            // The attribute has to equal an entry of the list exactly, unlike in
            // EvaluateAttachCount, where extra groups are allowed. Each match adds 10, so two on
            // one target and one on another make 30.
            for (const std::uint32_t attribute : effect.FindRemovable(invocation, target))
                if (std::ranges::find(attributes, attribute) != attributes.end())
                    sum += REMOVE_SCORE;
        });
    return sum;
}

std::int32_t AIEvaluateUtil::PositiveRemoveCount() const {
    using Group = AbilityEffectGroup;
    // The third entry is needed because of that exact comparison: a positive condition that also
    // carries PassTheTurn and GameLogicChanges does not equal the second.
    return EvaluateRemoveCount({Group::Positive | Group::BuffDebuff, Group::Positive | Group::Condition,
                                Group::Positive | Group::Condition | Group::PassTheTurn | Group::GameLogicChanges});
}

std::int32_t AIEvaluateUtil::NegativeRemoveCount() const {
    using Group = AbilityEffectGroup;
    return EvaluateRemoveCount({Group::Negative | Group::BuffDebuff, Group::Negative | Group::Condition});
}
