#include "scenes/characters/CharacterIconBase.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/master/CharacterGroup.hpp"

void CharacterIconBase::SettingBase(std::int32_t id) {
    characterId = id;
    const auto character = character_property_master::GetData(id);
    if (!character)
        return;
    if (mainAnimatorGroup)
        mainAnimatorGroup->alpha = 1;
    const CommonHolder& holder = *AssetHolderRoot::Instance()->commonHolder;
    characterIcon->sprite = holder.GetCharacterIconSprite(id);
    attribute->sprite = holder.GetAttributePltSprite(character->character_attribute_id);
}

void CharacterIconBase::OtherSetting() {
    characterId = -1;
    if (mainAnimatorGroup)
        mainAnimatorGroup->alpha = 0;
}

void CharacterIconBase::SetColorEnable(bool isEnable) {
    if (isEnable == isColorEnable)
        return;
    isColorEnable = isEnable;
    for (Image* const image : GetGameObject().GetInChildren<Image>(true))
        image->color = isEnable ? ENABLE_COLOR : DISABLE_COLOR;
}

void CharacterIconBase::Dispose() {
    characterIcon->sprite.clear();
    attribute->sprite.clear();
}
