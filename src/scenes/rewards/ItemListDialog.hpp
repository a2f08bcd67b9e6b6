#pragma once

#include "data/ItemParamData.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

struct ItemListDialogParam {
    std::string title, content; // what is said of the items
    std::vector<ItemParamData> items;
};

class ItemListDialogIcon : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> nameText, detailText;
    FIELDS_OF(IconBase, itemIcon, nameText, detailText)

    void Setting(const ItemParamData& item);
};

/// Tells of some items what they are.
class ItemListDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemListDialog";

    Ref<IconScrollList> iconScrollList;
    FIELDS_OF(DialogBase, iconScrollList)

    static void Open(ItemListDialogParam param);
    void Setup(const ItemListDialogParam& param);
};
