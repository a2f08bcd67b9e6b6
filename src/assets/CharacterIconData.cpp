#include "assets/CharacterIconData.hpp"

#include "data/CharacterDefinitions.hpp"

#include <algorithm>

CharacterIconSpriteData::Data CharacterIconSpriteData::GetAttributeData(std::int32_t attribute) const {
    const auto found = std::ranges::find(attributeData, attribute, &Data::id);
    return found == attributeData.end() ? Data() : *found;
}

std::string CharacterIconSpriteData::GetFrameSprite(std::int32_t classIndex) const {
    const auto last = std::int32_t(frameSprite.size()) - 1;
    return last < 0 ? "" : frameSprite[std::size_t(std::clamp(classIndex, 0, last))];
}

std::string SkillIconData::GetSprite(std::int32_t modelId, CosmoType type, std::int32_t attribute) const {
    const auto model = std::ranges::find_if(
        SkillData, [modelId](const Data& data) { return data.model_id == modelId || data.model_id == 0; });
    if (model == SkillData.end() || type == CosmoType::None)
        return "";
    const std::array skills{&model->skill_a, &model->skill_b, &model->skill_c};
    return SpriteData::Find(*skills[std::size_t(type)], CharacterAttribute::GetCharacterAttributeGroup(attribute));
}
