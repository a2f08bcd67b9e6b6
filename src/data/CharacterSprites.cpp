#include "data/CharacterSprites.hpp"

#include "data/CharacterDefinitions.hpp"
#include "data/master/CharacterGroup.hpp"

#include <algorithm>

namespace {

std::string Picture(const char* folder, std::int32_t characterId) {
    const auto character = character_property_master::GetData(characterId);
    return character ? folder + character->character_asset_name : "";
}

std::string Coloured(const char* prefix, std::int32_t attribute) {
    const auto named = [prefix](const char* colour) { return std::string(prefix) + colour; };
    switch (CharacterAttribute::GetCharacterAttributeGroup(attribute)) {
    case CharacterAttribute::Red:
        return named("red");
    case CharacterAttribute::Green:
        return named("green");
    case CharacterAttribute::Blue:
        return named("blue");
    case CharacterAttribute::White:
        return named("white");
    case CharacterAttribute::Black:
        return named("black");
    default:
        return "";
    }
}

}

std::string CharacterSprites::Face(std::int32_t characterId) {
    return Picture("faces/", characterId);
}

std::string CharacterSprites::Card(std::int32_t characterId) {
    return Picture("cards/", characterId);
}

std::string CharacterSprites::Ground(std::int32_t attribute) {
    return Coloured("portrait-", attribute);
}

std::string CharacterSprites::Attribute(std::int32_t attribute) {
    return Coloured("icons/", attribute);
}

bool CharacterSprites::IsPlus(std::int32_t attribute) {
    const std::int32_t group = CharacterAttribute::GetCharacterAttributeGroup(attribute);
    return group != CharacterAttribute::Non && group != attribute;
}

std::string CharacterSprites::Frame(std::int32_t classIndex) {
    constexpr std::array FRAMES{"frame-bronze", "frame-bronze", "frame-silver",  "frame-silver",
                                "frame-gold",   "frame-gold",   "frame-platinum"}; // by ClassType
    return FRAMES[std::size_t(std::clamp(classIndex, 0, int(FRAMES.size()) - 1))];
}
