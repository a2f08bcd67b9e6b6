/*
 * Looks up the pictures and colours that the battle's interface shares. Most come from tables
 * filled from a file, by attribute, kind of attack or condition; those for skills come from the
 * common assets. What isn't found gives an empty name rather than an error, so callers must expect
 * one.
 */
#include "hud/HudParameter.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

#include <algorithm>

HudParameter::CharacterAttributeData HudParameter::GetCharacterAttributeData(std::int32_t attribute) const {
    const auto found = std::ranges::find(attributeData, attribute, &CharacterAttributeData::attributeID);
    // Returns a copy. If an attribute is listed twice, the first entry wins; an unknown one gets
    // no icons and a fully transparent colour.
    return found == attributeData.end() ? CharacterAttributeData() : *found;
}

std::string HudParameter::GetCosmoIcon(std::int32_t attribute, CosmoType type) const {
    const std::vector<std::string> icons = GetCharacterAttributeData(attribute).cosmoIcon;
    // With three icons, types 0 to 2 find theirs and type 3 gets an empty name. An unknown
    // attribute has no icons, so it ends up here too.
    return std::size_t(type) < icons.size() ? icons[std::size_t(type)] : std::string();
}

std::string HudParameter::GetSkillIcon(const CharacterMasterProxy& character, CosmoType type, std::int32_t attribute) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    return assets ? assets->commonHolder->GetSkillSprite(character.model_id(), type, attribute) : "";
}

std::string HudParameter::GetAttackTypeIcon(AttackParameterType attackType) const {
    const ChargeSkillAttackTypeIconData& icons = attackTypeIconData;
    // Must be sorted out first, because every path below returns one of the four icons.
    if (attackType == AttackParameterType::Other)
        return {};
    // Two questions choose the icon: physical or not decides between strike and force, damage or
    // not between attack and support.
    if (IsPhysical(attackType))
        return IsDamageSkill(attackType) ? icons.strikeAttackIcon : icons.strikeSupportIcon;
    return IsDamageSkill(attackType) ? icons.forceAttackIcon : icons.forceSupportIcon;
}

std::string HudParameter::GetStatusIcon(std::int32_t icon) const {
    return statusIconData ? statusIconData->GetSprite(icon) : std::string();
}

std::string HudParameter::GetResistIcon(Btl::Condition condition) const {
    // The condition's own number serves as the key here, while GetStatusIcon goes by the icon that
    // a condition names.
    return resistIconData ? resistIconData->GetSprite(std::int32_t(condition)) : std::string();
}
