#include "shell/icons/ItemDetailDialog.hpp"

#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/framework/OpenScenes.hpp"

void ItemDetailDialog::OpenDetail(std::int32_t type, std::int32_t id) {
    OpenDialog<ItemDetailDialog>([type, id](ItemDetailDialog& dialog) { dialog.Setting(type, id); });
}

bool ItemDetailDialog::HasDetail(std::int32_t type) {
    return type != master::ItemCategory::EQUIPMENT && type != master::ItemCategory::GENERAL;
}

void ItemDetailDialog::Setting(std::int32_t type, std::int32_t id) {
    const bool hasDetail = HasDetail(type);
    icon->Setup(type, id, false, false);
    NameText->SetText(ItemParameter::GetItemName(type, id));
    Line->SetActive(hasDetail);
    DetailText->GetGameObject().SetActive(hasDetail);
    if (hasDetail)
        DetailText->SetText(ItemParameter::GetItemInfo(type, id));
}
