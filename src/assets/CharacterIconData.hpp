#pragma once

#include "data/CosmoType.hpp"
#include "data/texts/ItemSpriteData.hpp"

/// What surrounds a character on its cards. No picture is an empty name.
class CharacterIconSpriteData {
public:
    struct Data {
        std::int32_t id = 0;
        std::string sprite, ground; // the mark of the attribute, and what is behind the character
        FIELDS(id, sprite, ground)
    };
    std::vector<Data> attributeData;
    std::vector<std::string> frameSprite; // by class
    FIELDS(attributeData, frameSprite)

    /// Without pictures when the attribute isn't known.
    Data GetAttributeData(std::int32_t attribute) const;
    /// Classes count from 0. What lies outside gets the nearest one.
    std::string GetFrameSprite(std::int32_t classIndex) const;
};

/// Head and shoulders of each character, and what goes around them.
class MenuIconData : public SpriteData {
public:
    CharacterIconSpriteData spriteData;
    FIELDS_OF(SpriteData, spriteData)
};

/// The pictures of charge skills.
class SkillIconData : public DataAsset {
public:
    struct Data {
        std::int32_t model_id = 0;                               // 0 for all that aren't named before
        std::vector<SpriteData::Data> skill_a, skill_b, skill_c; // by attribute group
        FIELDS(model_id, skill_a, skill_b, skill_c)
    };
    std::vector<Data> SkillData;
    FIELDS(SkillData)

    std::string GetSprite(std::int32_t modelId, CosmoType type, std::int32_t attribute) const;
};
