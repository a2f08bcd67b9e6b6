#pragma once

#include "engine/assets/DataAsset.hpp"

#include <array>
#include <vector>

class CharacterBase;
class CharacterMasterProxy;
class TeamManager;

enum class TargetSide : std::int32_t { Own, Another, Both };
enum class TargetCharacter : std::int32_t { OwnerCharacter, ExceptingOwnerCharacter, ActiveCharacter, All };

/// A question about a character that an effect could reach.
class AbilityTargetExpressionBase : public DataAsset {
public:
    /// The argument stands behind the asset's name in the table: "gender_1".
    virtual bool Evaluate(const CharacterMasterProxy& target, std::int32_t argument) const = 0;
};

/// The character has one element of each list that isn't empty.
class AbilityTargetExpression_MultiElements : public AbilityTargetExpressionBase {
public:
    std::vector<std::int32_t> elementsA, elementsB, elementsC;
    FIELDS(elementsA, elementsB, elementsC)

    bool Evaluate(const CharacterMasterProxy& target, std::int32_t argument) const override;
};

/// A property of the character equals the argument.
class AbilityTargetExpression_PropertyInt : public AbilityTargetExpressionBase {
public:
    enum class EvaluateProperty {
        DO_NOTHING,
        CharacterGroup,
        BattleStyle,
        Gender,
        Organization,
        Size,
        Scene1,
        Scene2,
        Attribute = 20,
        AttributeGroup
    };

    EvaluateProperty targetProperty = EvaluateProperty::DO_NOTHING;
    FIELDS(targetProperty)

    bool Evaluate(const CharacterMasterProxy& target, std::int32_t argument) const override;
};

/// Whom an effect reaches.
struct AbilityTarget {
    struct Expression {
        std::shared_ptr<const AbilityTargetExpressionBase> asset;
        std::int32_t argument = 0;
    };
    using Evaluator = std::vector<Expression>; // all must hold

    TargetSide side = TargetSide::Own;
    TargetCharacter character = TargetCharacter::OwnerCharacter;
    std::array<Evaluator, 3> evaluators; // one of those that aren't empty must hold

    /// Those who aren't dead, the owner's side first, each side as it stands. The owner may be missing.
    std::vector<CharacterBase*> GetTargetCharacters(const TeamManager& ownerTeam, const CharacterBase* owner) const;

private:
    bool EvaluateTargetCharacter(const CharacterMasterProxy& target) const;
};
