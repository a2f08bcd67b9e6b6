#include "data/texts/ItemSpriteData.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>

using Category = master::ItemCategory;

std::string SpriteData::Find(const std::vector<Data>& sprites, std::int32_t id) {
    const auto found = std::ranges::find(sprites, id, &Data::id);
    return found == sprites.end() ? "" : found->sprite;
}

const ItemSpriteData::ItemCategory* ItemSpriteData::Find(std::int32_t type) const {
    const auto found = std::ranges::find(itemcategories, type, &ItemCategory::type);
    return found == itemcategories.end() ? nullptr : &*found;
}

const ItemSpriteData::ItemCategory::Data* ItemSpriteData::GetItemSpriteData(std::int32_t type, std::int32_t id) const {
    const ItemCategory* const category = Find(type);
    if (!category)
        return nullptr;
    const auto found = std::ranges::find(category->datas, id, &ItemCategory::Data::id);
    return found == category->datas.end() ? nullptr : &*found;
}

std::string GeneralData::GetItemSprite(std::int32_t type, std::int32_t id) const {
    if (CommonHolder::HasItemIcons(type)) {
        const std::shared_ptr<const DataAsset> table =
            AssetHolderRoot::Instance()->commonHolder->GetItemIconAsset(type);
        if (const auto* const sprites = dynamic_cast<const SpriteData*>(table.get()))
            return sprites->GetSprite(id);
        const auto* const icons = dynamic_cast<const ItemSpriteData*>(table.get());
        const auto* const icon = icons ? icons->GetItemSpriteData(type, id) : nullptr;
        return icon ? icon->image : "";
    }
    if (type == Category::ASSIST_PHRASE || type == Category::HONOR) { // one icon for all of them
        const ItemCategory* const category = Find(type);
        return category && !category->datas.empty() ? category->datas.front().image : "";
    }
    const auto* const icon = GetItemSpriteData(type, id);
    return icon ? icon->image : "";
}

std::string GeneralData::GetItemSmallSprite(std::int32_t type, std::int32_t id) const {
    std::shared_ptr<const DataAsset> table; // kept while its entry is read
    const ItemSpriteData* icons = this;
    if (CommonHolder::HasItemIcons(type)) {
        if (type == Category::EVENT_SPECIAL_ITEM)
            return "";
        table = AssetHolderRoot::Instance()->commonHolder->GetItemIconAsset(type);
        icons = dynamic_cast<const ItemSpriteData*>(table.get());
    }
    const auto* const icon = icons ? icons->GetItemSpriteData(type, id) : nullptr;
    return icon ? icon->smallImage : "";
}
