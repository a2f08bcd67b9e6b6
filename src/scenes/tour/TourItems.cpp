#include "scenes/tour/TourItems.hpp"

#include "data/ItemCategory.hpp"
#include "data/master/ItemGroup.hpp"

using master::ItemCategory;

void TourItemCell::UpdateItem(int index) {
    const ItemParamData& item = GetGameObject().GetInParent<TourItems>()->ItemAt(index);
    icon->Setup(item.itemType, item.itemId, item.count, index % 7 == 0, true);
    icon->SetLongPressEvent(Bound(icon.Get(), [shown = icon.Get()] { shown->OpenName(); }));
}

template <class Row>
void TourItems::AddItems(std::int32_t type) {
    for (const Row& row : Row::data())
        items.push_back({type, row.item_id, 3 + row.item_id * 7 % 90});
}

void TourItems::SetUpScene() {
    TourPage::SetUpScene();
    items.clear();
    AddItems<item_generic_material>(ItemCategory::GENERIC_MATERIAL);
    AddItems<item_charaexp_material>(ItemCategory::EXP);
    AddItems<item_equipment>(ItemCategory::EQUIPMENT);
    AddItems<item_stamina_recover>(ItemCategory::STAMINA_RECOVER);
    AddItems<item_shard>(ItemCategory::SHARD);
    list->IconSetting(static_cast<int>(items.size()));
    list->Initialize();

    banners->SetGetBadgeNum([](int index) { return index == 1 ? 3 : 0; });
    banners->Setting(0, static_cast<int>(pictures.size()),
                     [this](int index) { return pictures.at(static_cast<std::size_t>(index)); });
    banners->OnClickEvent = Bound(this, [this](int index) { Say("TOU_0211", {index + 1}); });
}
