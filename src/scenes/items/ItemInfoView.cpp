#include "scenes/items/ItemInfoView.hpp"

#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "shell/util/Utility.hpp"

void ItemInfoView::Setup(const ItemParamData& item) const {
    itemNameText->SetText(ItemParameter::GetItemName(item.itemType, item.itemId));
    itemDetailText->SetText(ItemParameter::GetItemInfo(item.itemType, item.itemId));
    itemIcon->Setup(item, item.count <= 0);
}

void ItemListIcon::Setting(std::vector<ItemParamData> newItems, bool isDetailed) {
    items = std::move(newItems);
    isDetail = isDetailed;
}

void ItemListIcon::UpdateItem(int index) {
    const ItemParamData& item = items.at(static_cast<std::size_t>(index));
    itemIcon->Setup(item.itemType, item.itemId, false, isDetail);
    if (item.count >= 0)
        itemIcon->SetupNum(Utility::NumberText(item.count));
    if (!isDetail || item.itemType != master::ItemCategory::EQUIPMENT || item.instanseId < 0)
        return;
    const Callback tell = Free([id = item.instanseId] { EquipFunction::OpenOwnDetailDialog(id); });
    itemIcon->SetOnClickEvent(tell);
    itemIcon->SetLongPressEvent(tell);
}
