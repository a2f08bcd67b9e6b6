#include "data/records/ListRecords.hpp"

#include <algorithm>

namespace Saved {

void Party::UpdateSearchParam(const CharacterSearchParam& param, SelectType type) {
    switch (type) {
    case SelectType::Select:
        return Change(selectList_, param);
    case SelectType::List:
        return Change(characterList_, param);
    case SelectType::Boost:
        return Change(boostList_, param);
    }
}

SortingType Equip::GetOrderType(ListType list) const {
    const Sortparam& sort = Of(sortParams, list);
    return sort.isOrderInit_ ? sort.orderType_ : SortingType::Descending;
}

void Equip::UpdateOrderType(ListType list, SortingType type) {
    Sortparam& sort = Of(sortParams, list);
    sort.isOrderInit_ = true;
    Change(sort.orderType_, type);
}

bool EquipCreate::IsItem(std::int64_t id) const {
    return std::ranges::find(itemData, id) != itemData.end();
}

void EquipCreate::AddItem(const std::vector<std::int64_t>& ids) {
    itemData.insert(itemData.end(), ids.begin(), ids.end());
}

void EquipCreate::Remove(const std::vector<std::int64_t>& ids) {
    std::erase_if(itemData, [&ids](std::int64_t id) { return std::ranges::find(ids, id) != ids.end(); });
}

}
