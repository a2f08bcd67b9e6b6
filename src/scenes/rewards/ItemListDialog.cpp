#include "scenes/rewards/ItemListDialog.hpp"

#include "data/ItemParameter.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/icons/ItemDetailDialog.hpp"

void ItemListDialogIcon::Setting(const ItemParamData& item) {
    nameText->SetText(ItemParameter::GetItemName(item.itemType, item.itemId));
    detailText->SetText(
        ItemDetailDialog::HasDetail(item.itemType) ? ItemParameter::GetItemInfo(item.itemType, item.itemId) : "");
    itemIcon->Setup(item);
}

void ItemListDialog::Open(ItemListDialogParam param) {
    OpenDialog<ItemListDialog>([param = std::move(param)](ItemListDialog& dialog) { dialog.Setup(param); });
}

void ItemListDialog::Setup(const ItemListDialogParam& param) {
    SettingDirect(param.title, param.content);
    dialogText->GetGameObject().SetActive(!param.content.empty());
    iconScrollList->Show<ItemListDialogIcon>(param.items,
                                             [](auto& row, const ItemParamData& item) { row.Setting(item); });
}
