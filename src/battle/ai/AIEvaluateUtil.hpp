#pragma once

#include "battle/rules/AbilityManager.hpp"

/// What a charge skill would come to if a character used it now. Nothing is changed, and no dice are thrown.
class AIEvaluateUtil {
public:
    AIEvaluateUtil(TeamManager& team, int charIndex, CosmoType skill);

    /// Without a critical hit, the defence and the spread. 0 for skills that don't attack.
    std::int32_t Damage() const;
    std::int32_t Heal() const;
    /// Percent by the attributes; 100 is neutral.
    std::int32_t Advantage(const TeamManager& targetTeam, int targetIndex) const;
    bool CanProcSkill() const;

    // The worth of what it leaves behind, of what that does to health, and of what it takes away
    std::int32_t EvaluateAttachCount(std::uint32_t attributes) const;
    std::int32_t IncreaseSlipValue() const;
    std::int32_t IncreaseHealthRegenValue() const;
    std::int32_t PositiveRemoveCount() const;
    std::int32_t NegativeRemoveCount() const;

private:
    using Invocation = AbilityEffectBase::Invocation;

    /// Each effect with each living character that it reaches.
    template <class Effect, class Visit>
    void VisitTargets(Visit&& visit) const;
    template <class IsMeant>
    std::int32_t IncreaseEffectValue(TargetSide otherSide, IsMeant&& isMeant) const;
    std::int32_t EvaluateRemoveCount(std::initializer_list<std::uint32_t> attributes) const;

    TeamManager& team;
    const int charIndex;
    const CosmoType skill;
    CharacterBase& owner;
};
