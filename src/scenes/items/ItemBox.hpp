#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// All items of a category, also those that the player has none of. A tap sells those that have a price, and explains
/// the others.
class ItemBox : public SceneBase {
public:
    static constexpr const char* TAG = "ItemBox";
    static constexpr int CATEGORIES = 11;

    struct Item {
        std::int32_t type = 0, id = 0;
        std::int32_t price = -1; // in zeny; below 0 it can't be sold
    };

    Ref<IconScrollList> list;
    FIELDS_OF(SceneBase, list)

    /// None for a category that there isn't.
    static std::vector<Item> ItemsOf(int category);
    static std::string TitleOf(int category);

    void Setup(int category);
    void SetUpScene() override;

    void OnClickItem(const Item& item);

private:
    void ShowItems(bool isPositionReset);
    Routine SellProc(Item item);

    int category = 0;
};

/// The icon of an item, grey when the player has none.
class ItemBoxListItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    FIELDS_OF(IconBase, itemIcon)

    void Show(const ItemBox::Item& item, Callback choose);
};
