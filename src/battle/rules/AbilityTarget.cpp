#include "battle/rules/AbilityTarget.hpp"

#include "battle/team/TeamManager.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/core/Log.hpp"

#include <algorithm>

bool AbilityTargetExpression_MultiElements::Evaluate(const CharacterMasterProxy& target, std::int32_t) const {
    const auto hasAny = [&](const std::vector<std::int32_t>& elements) {
        return elements.empty() ||
               std::ranges::any_of(character_element_correlation_master::data(),
                                   [&](const character_element_correlation_master& row) {
                                       return row.character_id == target.character_id() &&
                                              std::ranges::find(elements, row.element_id) != elements.end();
                                   });
    };
    return hasAny(elementsA) && hasAny(elementsB) && hasAny(elementsC);
}

bool AbilityTargetExpression_PropertyInt::Evaluate(const CharacterMasterProxy& target, std::int32_t argument) const {
    const character_property_master& property = target.property();
    switch (targetProperty) {
    case EvaluateProperty::CharacterGroup:
        return property.character_group_id == argument;
    case EvaluateProperty::BattleStyle:
        return target.character_battlestyle() == argument;
    case EvaluateProperty::Gender:
        return property.character_gender == argument;
    case EvaluateProperty::Organization:
        return property.character_organization == argument;
    case EvaluateProperty::Size:
        return property.character_size == argument;
    case EvaluateProperty::Scene1:
        return property.character_scene1_id == argument;
    case EvaluateProperty::Scene2:
        return property.character_scene2_id == argument;
    case EvaluateProperty::Attribute:
        return target.character_attribute_id() == argument;
    case EvaluateProperty::AttributeGroup: {
        const auto attribute = character_attribute_master::GetData(target.character_attribute_id());
        return attribute && attribute->attribute_group_id == argument;
    }
    case EvaluateProperty::DO_NOTHING:
        break;
    }
    return false;
}

std::vector<CharacterBase*> AbilityTarget::GetTargetCharacters(const TeamManager& ownerTeam,
                                                               const CharacterBase* owner) const {
    std::vector<CharacterBase*> targets;
    if (character < TargetCharacter::OwnerCharacter || character > TargetCharacter::All) {
        Log("ability", "スキル効果の対象キャラ指定が不正です.");
        return targets;
    }
    if (character == TargetCharacter::OwnerCharacter && side != TargetSide::Own)
        Log("ability", "スキル発動者に対する効果ですが、対象チームに敵チームが含まれています.");
    const auto addSide = [&](const TeamManager& team) {
        const std::size_t end = character == TargetCharacter::ActiveCharacter ? 1 : team.teamCharaIndexQueue.size();
        for (std::size_t position = 0; position < end; position++) {
            CharacterBase* const candidate = team.GetCharacterInQueue(int(position), true);
            const bool isLeftOut = character == TargetCharacter::ExceptingOwnerCharacter && candidate == owner;
            const bool isMeant = character != TargetCharacter::OwnerCharacter || candidate == owner;
            if (candidate && isMeant && !isLeftOut && !candidate->IsDeadCause() &&
                EvaluateTargetCharacter(candidate->charaMaster()))
                targets.push_back(candidate);
        }
    };
    if (side != TargetSide::Another || character == TargetCharacter::OwnerCharacter)
        addSide(ownerTeam);
    if (side != TargetSide::Own && character != TargetCharacter::OwnerCharacter)
        addSide(*ownerTeam.OpponentTeam);
    return targets;
}

bool AbilityTarget::EvaluateTargetCharacter(const CharacterMasterProxy& target) const {
    const auto holds = [&](const Evaluator& evaluator) {
        return !evaluator.empty() && std::ranges::all_of(evaluator, [&](const Expression& expression) {
            return expression.asset->Evaluate(target, expression.argument);
        });
    };
    return std::ranges::all_of(evaluators, &Evaluator::empty) || std::ranges::any_of(evaluators, holds);
}
