#pragma once

#include "engine/assets/DataAsset.hpp"

#include <cstdint>
#include <string>
#include <vector>

/// Sprites by a number. Here and below the first entry that fits counts, and no sprite is an empty name.
class SpriteData : public DataAsset {
public:
    struct Data {
        std::int32_t id = 0;
        std::string sprite;
        FIELDS(id, sprite)
    };
    std::vector<Data> list;
    FIELDS(list)

    std::string GetSprite(std::int32_t id) const { return Find(list, id); }
    static std::string Find(const std::vector<Data>& sprites, std::int32_t id);
};

/// The icons of items by category and number.
class ItemSpriteData : public DataAsset {
public:
    struct ItemCategory {
        struct Data {
            std::int32_t id = 0;
            std::string image, smallImage;
            FIELDS(id, image, smallImage)
        };
        std::int32_t type = 0;
        std::vector<Data> datas;
        FIELDS(type, datas)
    };
    std::vector<ItemCategory> itemcategories;
    FIELDS(itemcategories)

    /// Nothing when there is none.
    const ItemCategory::Data* GetItemSpriteData(std::int32_t type, std::int32_t id) const;

protected:
    const ItemCategory* Find(std::int32_t type) const;
};

/// Finds the icon of any item: some categories have tables of their own, which the common holder keeps.
class GeneralData : public ItemSpriteData {
public:
    std::string GetItemSprite(std::int32_t type, std::int32_t id) const;
    std::string GetItemSmallSprite(std::int32_t type, std::int32_t id) const;
};
