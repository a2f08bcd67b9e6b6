#pragma once

#include "battle/rules/Condition.hpp"
#include "data/CosmoType.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/math/Vector.hpp"
#include "rules/battle/SkillStatus.hpp"

class CharacterMasterProxy;

/// The pictures and colours that all parts of the battle's interface share. No picture is an empty name.
class HudParameter : public SingletonComponent<HudParameter> {
public:
    struct CharacterAttributeData {
        std::int32_t attributeID = 0;
        std::string attributeIcon;
        Color attributeColor{0, 0, 0, 0};
        std::vector<std::string> cosmoIcon; // by cosmo type
        FIELDS(attributeID, attributeIcon, attributeColor, cosmoIcon)
    };
    struct ChargeSkillAttackTypeIconData {
        std::string strikeAttackIcon, forceAttackIcon, strikeSupportIcon, forceSupportIcon;
        FIELDS(strikeAttackIcon, forceAttackIcon, strikeSupportIcon, forceSupportIcon)
    };

    std::vector<CharacterAttributeData> attributeData;
    ChargeSkillAttackTypeIconData attackTypeIconData;
    Asset<SpriteData> statusIconData; // by the icon that a condition names
    Asset<SpriteData> resistIconData; // by the condition that is resisted
    Color speedReverseColor;          // of speeds, while the slower skill goes first
    FIELDS(attributeData, attackTypeIconData, statusIconData, resistIconData, speedReverseColor)

    /// Empty for an attribute that isn't known.
    CharacterAttributeData GetCharacterAttributeData(std::int32_t attribute) const;
    /// Cosmos have the colour of the skill that they feed.
    std::string GetCosmoIcon(std::int32_t attribute, CosmoType type) const;
    /// A character can have pictures of its own for its skills.
    static std::string GetSkillIcon(const CharacterMasterProxy& character, CosmoType type, std::int32_t attribute);
    std::string GetAttackTypeIcon(AttackParameterType attackType) const;
    std::string GetStatusIcon(std::int32_t icon) const;
    /// Faces lie in a bundle that all screens share.
    static std::string GetFace(const std::string& characterAssetName) { return "faces/" + characterAssetName; }
    std::string GetResistIcon(Btl::Condition condition) const;
};
