#include "data/CharacterDefinitions.hpp"

#include "data/master/CharacterGroup.hpp"

std::int32_t CharacterAttribute::GetCharacterAttributeGroup(std::int32_t attribute) {
    const auto row = character_attribute_master::GetData(attribute);
    return row ? row->attribute_group_id : Non;
}

bool CharacterAttribute::IsPlus(std::int32_t attribute) {
    const std::int32_t group = GetCharacterAttributeGroup(attribute);
    return group != Non && group != attribute;
}
