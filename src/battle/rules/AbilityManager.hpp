#pragma once

#include "battle/BattleAudience.hpp"
#include "battle/rules/AbilityEffect.hpp"
#include "battle/rules/AbilityTarget.hpp"
#include "battle/rules/AbilityTrigger.hpp"
#include "data/CosmoType.hpp"

#include <array>
#include <vector>

/// One effect of an ability: what happens, when, to whom, and how often.
struct AbilityEffectHolder {
    static constexpr std::size_t COSMO_LEVELS = 8; // from no cosmo to seven

    std::int32_t abilityEffectId = -1, nameId = -1;
    std::shared_ptr<const AbilityTriggerBase> trigger;
    AbilityTriggerBase::State triggerState;
    TriggerPosition triggerPosition = TriggerPosition::Anywhere;
    std::shared_ptr<const AbilityEffectBase> effect;
    std::uint32_t attribute = 0; // of AbilityEffectGroup
    AbilityTarget target;
    std::array<float, COSMO_LEVELS> paramsByCosmo{};
    std::array<std::int32_t, COSMO_LEVELS> durationByCosmo{}; // turn ends that a condition survives
    std::int32_t invokableCount = 0;                          // in a battle; below 1: without limit
    std::int32_t invocationCount = 0;
};

/// An ability of a battle character, or one with which a backup member helps from outside.
struct AbilityHolder {
    std::int32_t abilityId = -1;
    std::vector<AbilityEffectHolder> effectHolders;
    std::int32_t ownerIndex = -1; // of the battle character; -1 for a backup member's
    std::int32_t ownerCharacterIndexInBackup = -1;
    CosmoType chargeSkill = CosmoType::None; // it works only while this skill is used
};

/// The abilities of one side. Everything that they draw depends on the order in which they are triggered.
class AbilityManager {
public:
    /// Positions in the team: the character on the field, those who wait, those who only help from outside.
    enum TriggerTargetRange : std::uint32_t { Active = 1, BattleMembers = 7, BackupMembers = 56, AllMembers = 63 };
    enum RuleAbilityID : std::int32_t { Charge = 70000, SpecialEffect = 70001 };

    /// While it lives, players are told at this moment what abilities do.
    class ToldAt {
    public:
        explicit ToldAt(FlushTiming timing);
        ToldAt(const ToldAt&) = delete;
        ToldAt& operator=(const ToldAt&) = delete;
        ~ToldAt();

    private:
        FlushTiming before;
    };

    explicit AbilityManager(TeamManager& teamManager) : teamManager(teamManager) {}

    void TriggerAbilitiesOf(TriggerTargetRange range, AbilityTrigger trigger);
    /// Of both sides, position by position. The side that has the initiative this turn goes first.
    static void TriggerPassives(TriggerTargetRange range, AbilityTrigger trigger);
    /// Asks no trigger.
    void TriggerRuleAbilitiesOf(TriggerTargetRange range, std::int32_t abilityId);

    /// Nothing when the skill has none.
    const AbilityHolder* FindAbility(int charaIndex, CosmoType chargeSkill) const;
    /// An effect at work, with all that strengthens its owner. That can be missing.
    AbilityEffectBase::Invocation MakeInvocation(const AbilityEffectHolder& holder, const CharacterBase* owner,
                                                 std::size_t cosmo) const;

    std::vector<AbilityHolder> abilities;     // the battle characters' first, then the backup members'
    std::vector<AbilityHolder> ruleAbilities; // what every character of the side can do

private:
    std::int32_t GetPassiveTriggerParameter(AbilityTrigger trigger) const;
    void TriggerAbilitiesAt(int position, AbilityTrigger trigger, std::int32_t parameter);
    bool IsInPosition(const AbilityEffectHolder& holder, const CharacterBase& owner) const;
    /// False when it didn't come to that.
    bool CheckAndInvokeAbility(AbilityEffectHolder& holder, CharacterBase* owner, AbilityTrigger trigger,
                               std::int32_t parameter, std::size_t cosmo);
    EffectResult Invoke(AbilityEffectHolder& holder, CharacterBase* owner, std::size_t cosmo);

    TeamManager& teamManager;
};
