#pragma once

#include "data/ItemParamData.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconBase.hpp"

#include <vector>

/// An item with its name, and what it is.
class ItemInfoView : public Component {
public:
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> itemNameText, itemDetailText;
    FIELDS(itemIcon, itemNameText, itemDetailText)

    void Setup(const ItemParamData& item) const;
};

/// One of some items in a list. Where it tells more of them, it knows a piece of equipment of the player's own.
class ItemListIcon : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    FIELDS_OF(IconBase, itemIcon)

    void Setting(std::vector<ItemParamData> newItems, bool isDetailed = true);
    void UpdateItem(int index) override;

private:
    std::vector<ItemParamData> items;
    bool isDetail = true;
};
