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
    if (type == CosmoType::None)
        return "";
    for (const std::int32_t id : {modelId, 0}) { // what a model has none of its own for, it shares with all
        const auto model = std::ranges::find(SkillData, id, &Data::model_id);
        if (model == SkillData.end())
            continue;
        const std::array skills{&model->skill_a, &model->skill_b, &model->skill_c};
        const std::string sprite =
            SpriteData::Find(*skills[std::size_t(type)], CharacterAttribute::GetCharacterAttributeGroup(attribute));
        if (!sprite.empty())
            return sprite;
    }
    return "";
}
