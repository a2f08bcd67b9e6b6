#pragma once

#include "battle/rules/ConditionManager.hpp"
#include "engine/assets/DataAsset.hpp"

class CharacterBase;
class TeamManager;

enum class EffectResult { NotAssigined, Affected, Failed, NoEffect, NoTarget };

/// What an ability does to each character that it reaches.
class AbilityEffectBase : public DataAsset {
public:
    struct Invocation {
        float param;
        std::int32_t duration;
        std::uint32_t attribute; // of AbilityEffectGroup
        TeamManager& ownerTeam;
        std::int32_t ownerIndex; // -1: nobody's
    };

    virtual EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const = 0;
    /// What the computer thinks it would be worth.
    virtual std::int32_t OnScoreEffect(const Invocation&, const CharacterBase&) const { return 0; }
    /// Once, after all targets, when the attribute says that the rules of the battle change.
    virtual void OnInvokeGameLogic(const Invocation&) const {}
    /// When conditions were removed that had changed the rules.
    virtual void OnRemoveGameLogic() const {}
    /// What it adds to the attribute of its group.
    virtual std::uint32_t OwnAttribute() const { return 0; }
    /// Also for an owner who can't act.
    virtual bool IsIgnoreAbilityCanMove() const { return false; }
};

/// Leaves a condition on the character, on its team or in the rules of the battle.
class AbilityEffectAttachCondition : public AbilityEffectBase {
public:
    std::vector<ConditionManager::ConditionBasicInfo> attachConditionInfo;
    bool asTeamCondition = false, asGameLogicCondition = false;
    ConditionManager::ConsumptionTiming consumption = ConditionManager::ConsumptionTiming::Never;
    std::int32_t consumableCount = 0;
    bool removeByChanging = false;
    std::int32_t icon = -1;
    FIELDS(attachConditionInfo, asTeamCondition, asGameLogicCondition, consumption, consumableCount, removeByChanging,
           icon)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
    std::int32_t OnScoreEffect(const Invocation& invocation, const CharacterBase& target) const override;
    void OnInvokeGameLogic(const Invocation& invocation) const override;
    std::uint32_t OwnAttribute() const override;
    bool IsIgnoreAbilityCanMove() const override;
    /// Turn ends that the condition would survive.
    std::int32_t BuffedDuration(const Invocation& invocation) const;

private:
    ConditionManager::AttachEffect MakeAttachEffect(const Invocation& invocation) const;
};

/// Holds the character on the field when it would fall, and then heals it.
class AbilityEffect_AttachClench : public AbilityEffectAttachCondition {
public:
    bool healByValue = false, healByRate = false;
    FIELDS_OF(AbilityEffectAttachCondition, healByValue, healByRate)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
    std::int32_t OnScoreEffect(const Invocation& invocation, const CharacterBase& target) const override;
};

/// Takes away the oldest conditions with one of these attributes.
class AbilityEffectRemoveCondition : public AbilityEffectBase {
public:
    std::vector<std::uint32_t> removeTargetAttributes;
    bool removeTeamCondition = false;
    FIELDS(removeTargetAttributes, removeTeamCondition)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
    /// The attributes of what would go, one for each condition.
    std::vector<std::uint32_t> FindRemovable(const Invocation& invocation, const CharacterBase& target) const;
    void OnRemoveGameLogic() const override;
};

/// Lets the side of the character wait longer for its support skills, or less.
class AbilityEffectControlCoolTime : public AbilityEffectBase {
public:
    bool isReduction = false;
    FIELDS(isReduction)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
};

/// Gives cosmos to the side of the character, or takes them.
class AbilityEffectInstantCosmo : public AbilityEffectBase {
public:
    enum ControlCosmoKind : std::uint32_t { upA = 1, upB = 2, upC = 4, downA = 8, downB = 16, downC = 32 };

    std::uint32_t controlCosmoKind = 0;
    FIELDS(controlCosmoKind)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
};

/// Drives the character off the field.
class AbilityEffect_ForceCharacterChange : public AbilityEffectBase {
public:
    static constexpr std::int32_t SCORE = 15; // for the computer, whomever it drives off

    bool disableChangedCharacter = false; // whoever takes its place can't act either
    FIELDS(disableChangedCharacter)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
};

class AbilityEffect_Heal : public AbilityEffectBase {
public:
    bool healByValue = false, healByRate = false;
    FIELDS(healByValue, healByRate)

    EffectResult OnInvoke(const Invocation& invocation, CharacterBase& target) const override;
    std::int32_t OnScoreEffect(const Invocation& invocation, const CharacterBase& target) const override;
};
