#pragma once

#include "battle/rules/Condition.hpp"
#include "engine/math/Fields.hpp"

#include <array>
#include <limits>
#include <optional>
#include <vector>

/// Everything that abilities have left behind on the characters, the teams and the rules of a battle. Sides are told
/// apart by whether they are the player's; characters by their index in the team, which may also be outside of it.
class ConditionManager {
public:
    /// One line of what a condition does.
    struct ConditionBasicInfo {
        Btl::Condition kind = Btl::Condition::Attack;
        ConditionSubType subType = ConditionSubType::Effect;
        std::int32_t sign = -1; // of the condition's argument
        FIELDS(kind, subType, sign)

        bool IsOf(Btl::Condition otherKind, ConditionSubType otherType) const {
            return kind == otherKind && subType == otherType;
        }
        bool IsOverwritten() const;      // by a newer one of its kind
        bool IsInExclusiveGroup() const; // of which a character has one at most
    };

    enum class ConsumptionTiming { Never, UseOwnAttackSkill, UseCounter };

    /// What an ability's effect says of the condition that it attaches.
    struct AttachEffect {
        std::uint32_t attribute = 0; // of AbilityEffectGroup
        std::vector<ConditionBasicInfo> attachConditionInfo;
        std::vector<Btl::Condition> testEffectKinds; // against which immunity and resistance help
        std::int32_t baseDuration = 0;               // turn ends that it survives; below 0: the whole battle
        ConsumptionTiming consumptionTiming = ConsumptionTiming::Never;
        std::int32_t consumableCount = 0;
        bool removeByChanging = false;
        std::int32_t icon = -1; // below 0: none
    };

    enum class AffectingStatus {
        Affecting,
        RemovedByAbility,
        RemovedByRule,
        RemovedByExpiration,
        RemovedByConsumption
    };

    struct AttachedCondition {
        static constexpr std::int32_t FOREVER = std::numeric_limits<std::int32_t>::max();

        std::uint32_t attribute;
        std::vector<ConditionBasicInfo> info;
        float argument;
        std::int32_t duration;
        std::int32_t passedTurn = 0;
        AffectingStatus affectingStatus = AffectingStatus::Affecting;
        ConsumptionTiming consumptionTiming;
        std::int32_t consumableCount;
        bool removeByChanging;
        std::int32_t icon;
        bool isOwnerLocal;
        std::int32_t ownerIndex; // -1 when no character attached it

        bool IsAffecting() const { return affectingStatus == AffectingStatus::Affecting && passedTurn <= duration; }
        bool HasLine(Btl::Condition kind, ConditionSubType subType) const;
    };

    /// In the order in which they were attached, those that no longer affect included.
    using Conditions = std::vector<AttachedCondition>;

    struct Owner {
        bool isLocal;
        std::int32_t index; // -1: not a character
    };

    // Attaching is refused as PassImmuneAndResist says. No icon shows what the battle begins with.
    bool areIconsHidden = false;
    bool TryAttachToCharacter(const AttachEffect& effect, float parameter, bool isTargetLocal, int targetIndex,
                              Owner owner);
    void AttachToCharacter(const AttachEffect& effect, float parameter, bool isTargetLocal, int targetIndex,
                           Owner owner);
    bool TryAttachToTeam(const AttachEffect& effect, float parameter, bool isTargetLocal, Owner owner);
    void AttachToGameLogic(const AttachEffect& effect, float parameter, Owner owner);

    /// False when the target is immune, or resists by the owner's luck. Good effects always pass.
    bool PassImmuneAndResist(const AttachEffect& effect, float parameter, bool isTargetLocal, int targetIndex,
                             Owner owner) const;

    /// Removes the oldest conditions with one of these attributes, from the character or from its team. Returns how
    /// many.
    int Remove(const std::vector<std::uint32_t>& attributes, int count, bool isTargetLocal,
               std::optional<int> targetIndex);
    // An effect that removes conditions which had changed the rules also undoes that, for everyone.
    void InitRemoveGameLogicCondition() { removeGameLogicCondition.clear(); }
    bool HasRemoveGameLogicCondition() const { return !removeGameLogicCondition.empty(); }
    void RemoveGameLogic(const std::vector<std::uint32_t>& attributes, bool removesTeamConditions);

    const Conditions& GetTargetConditions(bool isLocal, int characterIndex) const;
    const Conditions& GetTargetConditions(bool isLocal) const { return teamConditions[RowOf(isLocal)]; }
    const Conditions& GetTargetConditions() const { return gameLogicConditions; }

    float GetValue(bool isLocal, int characterIndex, Btl::Condition kind,
                   ConditionSubType subType = ConditionSubType::Effect) const;
    // On the character, on the team, in the rules of the battle
    bool AnyCondition(bool isLocal, int characterIndex, Btl::Condition kind,
                      ConditionSubType subType = ConditionSubType::Effect) const;
    bool AnyCondition(bool isLocal, Btl::Condition kind, ConditionSubType subType = ConditionSubType::Effect) const;
    bool AnyCondition(Btl::Condition kind, ConditionSubType subType = ConditionSubType::Effect) const;

    bool CanMove(bool isLocal, int characterIndex) const;
    std::optional<Btl::Condition> GetDisablingConditionIfHas(bool isLocal, int characterIndex) const;
    /// Of the oldest condition that holds the character; -1 when it can act.
    std::int32_t GetDisablingTurn(bool isLocal, int characterIndex) const;
    /// What the conditions of this kind still do to the character, all turns together.
    double GetRemainedHealthChangeValue(bool isLocal, int characterIndex, Btl::Condition kind) const;
    std::vector<Btl::Condition> GetSlipDamages(bool isLocal, int characterIndex) const;
    std::vector<Btl::Condition> GetHighRankSlipDamage(bool isLocal, int characterIndex) const;

    void ConsumeCondition(bool isLocal, int characterIndex, ConsumptionTiming timing);
    void ExpireConditionsByClench(bool isLocal, int characterIndex);
    void ExpireConditionsByDieing(bool isLocal, int characterIndex);
    void ExpireConditionsByChanging(bool isLocal, int characterIndex);
    /// The oldest condition of the kind, once it can take no more.
    void ExpireSlipsByMinHealth(bool isLocal, int characterIndex, Btl::Condition slipKind);

    /// At the end of a turn. What characters on the bench have waits, as a rule, until they return.
    void UpdateLife(int localActiveCharacterIndex, int opponentActiveCharacterIndex);

private:
    static constexpr int CHARACTERS = 3; // of a side

    static std::size_t RowOf(bool isLocal) { return isLocal ? 0 : 1; }
    Conditions& ConditionsOf(bool isLocal, int characterIndex) {
        return characterConditions[RowOf(isLocal)].at(std::size_t(characterIndex));
    }

    bool AnyImmune(const AttachEffect& effect, bool isTargetLocal, int targetIndex) const;
    bool AnyResist(const AttachEffect& effect, float parameter, bool isTargetLocal, int targetIndex, Owner owner) const;
    void Attach(Conditions& conditions, const AttachEffect& effect, float parameter, Owner owner) const;
    int RemoveInGameLogicChanges(const std::vector<std::uint32_t>& attributes, Conditions& conditions) const;

    template <class Matches>
    void Expire(bool isLocal, int characterIndex, Matches&& matches);

    std::array<std::array<Conditions, CHARACTERS>, 2> characterConditions; // the player's side first
    std::array<Conditions, 2> teamConditions;
    Conditions gameLogicConditions;
    std::vector<Btl::Condition> removeGameLogicCondition; // kinds, each once
};
