#include "battle/peer/PeerTeam.hpp"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace {

using BoostInfo = CharacterMasterProxy::BoostInfo;

struct Value {
    SCharacterParameter::Status own;
    std::int32_t CharacterParameterMessage::* told;
};
constexpr std::array<Value, 11> VALUES{
    {{&SCharacterParameter::health, &CharacterParameterMessage::health},
     {&SCharacterParameter::strike_atk, &CharacterParameterMessage::physical_atk},
     {&SCharacterParameter::shot_atk, &CharacterParameterMessage::force_atk},
     {&SCharacterParameter::strike_def, &CharacterParameterMessage::physical_def},
     {&SCharacterParameter::shot_def, &CharacterParameterMessage::force_def},
     {&SCharacterParameter::luck, &CharacterParameterMessage::luck},
     {&SCharacterParameter::dodge, &CharacterParameterMessage::dodge},
     {&SCharacterParameter::total_power, &CharacterParameterMessage::total_power},
     {&SCharacterParameter::level_max, &CharacterParameterMessage::level_max},
     {&SCharacterParameter::attribute, &CharacterParameterMessage::attribute},
     {&SCharacterParameter::teamSkillLevel, &CharacterParameterMessage::teamSkillLevel}}};

/// Copies what both have, in either direction.
template <class From, class To>
void CopyAbility(const From& from, To& to) {
    to.abilityId = from.abilityId;
    to.effectParam1 = from.effectParam1;
    to.effectParam2 = from.effectParam2;
    to.effectParam3 = from.effectParam3;
    to.effectParam4 = from.effectParam4;
    to.effectParam5 = from.effectParam5;
}
template <class From, class To>
To CopyEquipment(const From& from) {
    To to;
    to.equipmentId = from.equipmentId;
    CopyAbility(from.ability1, to.ability1);
    CopyAbility(from.ability2, to.ability2);
    CopyAbility(from.ability3, to.ability3);
    return to;
}

CharacterMasterMessage ToCharacterMessage(const CharacterMasterProxy& character) {
    const SCharacterParameter& own = character.unit_parameter();
    CharacterMasterMessage message{.id = character.character_id(),
                                   .level = character.level(),
                                   .rank = character.rank(),
                                   .supportSkill = std::int32_t(character.support_skill())};
    for (const Value& value : VALUES)
        message.parameter.*value.told = own.*value.own;
    message.parameter.chargeLevel.assign(own.chargeLevel.begin(), own.chargeLevel.end());
    message.parameter.passiveLevel.assign(own.passiveLevel.begin(), own.passiveLevel.end());
    for (const BoostInfo& boost : character.boostSkills())
        message.boostSkills.push_back({boost.boardId, boost.releaseFlags});
    std::ranges::transform(character.equipments(), std::back_inserter(message.equipments),
                           CopyEquipment<SEquipmentInfo, EquipmentInfoMessage>);
    return message;
}

void CopyLevels(const std::vector<std::int32_t>& told, SkillLevels& levels) {
    std::copy_n(told.begin(), std::min(told.size(), levels.size()), levels.begin());
}

/// Nobody comes near these. The battle can count with all that is left.
constexpr std::int32_t HIGHEST_LEVEL = 999, HIGHEST_VALUE = 10'000'000;

bool AreLevels(const std::vector<std::int32_t>& levels) {
    return std::ranges::all_of(levels, [](std::int32_t level) { return 0 <= level && level <= HIGHEST_LEVEL; });
}

/// Effects may also take something away.
bool IsPossible(const EquipmentAbilityInfoMessage& ability) {
    return std::ranges::all_of(std::array{ability.effectParam1, ability.effectParam2, ability.effectParam3,
                                          ability.effectParam4, ability.effectParam5},
                               [](std::int32_t told) { return -HIGHEST_VALUE <= told && told <= HIGHEST_VALUE; });
}

bool IsPossible(const EquipmentInfoMessage& piece) {
    return IsPossible(piece.ability1) && IsPossible(piece.ability2) && IsPossible(piece.ability3);
}

bool IsPossible(const CharacterMasterMessage& character) {
    const CharacterParameterMessage& told = character.parameter;
    return told.health > 0 && character.level > 0 &&
           AreLevels({character.level, character.rank, told.teamSkillLevel}) && AreLevels(told.chargeLevel) &&
           AreLevels(told.passiveLevel) && 0 <= character.supportSkill &&
           character.supportSkill <= std::int32_t(CosmoType::None) &&
           std::ranges::all_of(VALUES,
                               [&](const Value& value) {
                                   return value.told == &CharacterParameterMessage::attribute ||
                                          (0 <= told.*value.told && told.*value.told <= HIGHEST_VALUE);
                               }) &&
           std::ranges::all_of(character.equipments,
                               [](const EquipmentInfoMessage& piece) { return IsPossible(piece); });
}

CharacterMasterProxy FromCharacterMessage(const CharacterMasterMessage& message) {
    const CharacterParameterMessage& told = message.parameter;
    if (!IsPossible(message))
        throw std::runtime_error("nobody can be like the other player's character " + std::to_string(message.id));
    CharacterMasterProxy::Growth growth{.level = message.level,
                                        .rank = message.rank,
                                        .teamSkillLevel = told.teamSkillLevel,
                                        .supportSkill = CosmoType(message.supportSkill)};
    CopyLevels(told.chargeLevel, growth.chargeLevel);
    CopyLevels(told.passiveLevel, growth.passiveLevel);
    for (const BoostInfoMessage& boost : message.boostSkills)
        growth.boostSkills.push_back({boost.boardId, boost.releaseFlags});
    std::ranges::transform(message.equipments, std::back_inserter(growth.equipments),
                           CopyEquipment<EquipmentInfoMessage, SEquipmentInfo>);
    SCharacterParameter parameter{.chargeLevel = growth.chargeLevel, .passiveLevel = growth.passiveLevel};
    for (const Value& value : VALUES)
        parameter.*value.own = told.*value.told;
    CharacterMasterProxy character(message.id, -1, std::move(growth), true);
    character.SetParameter(parameter);
    return character;
}

}

TeamInfoMessage PeerTeam::ToMessage(const TeamInfo& team) {
    TeamInfoMessage message;
    CopyPlayer(team, message);
    std::ranges::transform(team.battleCharacters, std::back_inserter(message.battleCharacters), ToCharacterMessage);
    std::ranges::transform(team.backupCharacters, std::back_inserter(message.backupCharacters), ToCharacterMessage);
    return message;
}

TeamInfo PeerTeam::FromMessage(const TeamInfoMessage& message) {
    std::set<std::int32_t> ids;
    for (const auto* const part : {&message.battleCharacters, &message.backupCharacters})
        for (const CharacterMasterMessage& character : *part)
            if (!ids.insert(character.id).second)
                throw std::runtime_error("the other player has character " + std::to_string(character.id) + " twice");
    return FromRecord(message);
}

TeamInfo PeerTeam::FromRecord(const TeamInfoMessage& message) {
    constexpr std::size_t FIGHTERS = 3;
    if (message.battleCharacters.empty() || message.battleCharacters.size() > FIGHTERS ||
        message.backupCharacters.size() > FIGHTERS)
        throw std::runtime_error("a side has an impossible size");
    TeamInfo team;
    CopyPlayer(message, team);
    std::ranges::transform(message.battleCharacters, std::back_inserter(team.battleCharacters), FromCharacterMessage);
    std::ranges::transform(message.backupCharacters, std::back_inserter(team.backupCharacters), FromCharacterMessage);
    return team;
}
