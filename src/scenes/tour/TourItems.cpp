#include "scenes/tour/TourItems.hpp"

#include "data/master/ItemGroup.hpp"
#include "protocol/api/ItemCategory.hpp"

using master::ItemCategory;

namespace {

template <class Row>
void Add(std::vector<ItemParamData>& items, std::int32_t type) {
    for (const Row& row : Row::data())
        items.push_back({type, row.item_id, 3 + row.item_id * 7 % 90});
}

void Show(TourItemCell& cell, const ItemParamData& item) {
    ItemIcon& icon = *cell.icon;
    icon.Setup(item.itemType, item.itemId, item.count, item.itemId % 7 == 0, true);
    icon.SetLongPressEvent(Bound(&icon, [&icon] { icon.OpenName(); }));
}

}

void TourItems::SetUpScene() {
    TourPage::SetUpScene();
    std::vector<ItemParamData> items;
    Add<item_generic_material>(items, ItemCategory::GENERIC_MATERIAL);
    Add<item_charaexp_material>(items, ItemCategory::EXP);
    Add<item_equipment>(items, ItemCategory::EQUIPMENT);
    Add<item_stamina_recover>(items, ItemCategory::STAMINA_RECOVER);
    Add<item_shard>(items, ItemCategory::SHARD);
    list->Show<TourItemCell>(std::move(items), Show);

    banners->SetGetBadgeNum([](int index) { return index == 1 ? 3 : 0; });
    banners->Setting(0, static_cast<int>(pictures.size()),
                     [this](int index) { return pictures.at(static_cast<std::size_t>(index)); });
    banners->OnClickEvent = Bound(this, [this](int index) { Say("TOU_0211", {index + 1}); });
}
