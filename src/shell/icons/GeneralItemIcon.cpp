#include "shell/icons/GeneralItemIcon.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/Inks.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

namespace {

/// A shard shows its character. Some items have no small picture.
std::string SpriteOf(std::int32_t type, std::int32_t id, bool isSmall) {
    if (type == ItemCategory::SHARD)
        return AssetHolderRoot::Instance()->commonHolder->GetItemIcon(type, id);
    const std::string sprite = ItemParameter::GetItemSprite(type, id, isSmall);
    return sprite.empty() && isSmall ? ItemParameter::GetItemSprite(type, id, false) : sprite;
}

}

void GeneralItemIcon::Setup(std::int32_t type, std::int32_t id, bool isSmall) {
    Show(SpriteOf(type, id, isSmall), type != ItemCategory::SHARD);
    if (!LimitIcon)
        return;
    const auto item = type == ItemCategory::STAMINA_RECOVER ? item_stamina_recover::GetData(id) : nullptr;
    LimitIcon->SetActive(item && item->IsTimeLimited());
}

void GeneralItemIcon::Setup(const std::string& sprite) {
    Show(sprite, true);
    if (LimitIcon)
        LimitIcon->SetActive(false);
}

void GeneralItemIcon::Show(const std::string& sprite, bool hasBackground) {
    IconImage->sprite = sprite;
    IconImage->SetEnabled(!sprite.empty());
    if (Bg)
        Bg->SetEnabled(hasBackground);
}

void GeneralItemIcon::Dispose() {
    Show("", true);
    SetColor({});
}

void GeneralSmallSoulIcon::Setting(const ItemParamData& cost) {
    Setting(cost, ItemParameter::GetItemNum(cost.itemType, cost.itemId));
}

void GeneralSmallSoulIcon::Setting(const ItemParamData& cost, std::int64_t now) {
    IconImage->sprite = SpriteOf(cost.itemType, cost.itemId, true);
    Use->SetText(Utility::NumberText(cost.count));
    Now->SetText(Utility::NumberText(now));
    Use->color = now < cost.count ? Inks::RED : Inks::INK;
}
