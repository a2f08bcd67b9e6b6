#include "rules/equipment/EquipTempData.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"

#include <algorithm>

namespace {

using EquipItem = EquipFunction::EquipItem;
using SortingCondition = Saved::Equip::SortingCondition;

/// Bits that hide something: the first stands for 0.
bool IsHidden(int value, std::uint8_t bits) {
    return (bits >> value & 1) != 0;
}

int PartOf(const item_equipment& kind) {
    return kind.group_id % int(EquipTempData::PARTS);
}

/// The last part comes first, but the second and third have changed places.
std::int64_t PartOrder(const item_equipment& kind) {
    return kind.group_id == 2 ? -3 : kind.group_id == 3 ? -2 : -kind.group_id;
}

/// By the key, then by the id.
template <class Id, class Key>
void Sort(std::vector<Id>& ids, Saved::SortingType order, Key key) {
    const auto place = [&](Id id) { return std::pair<std::int64_t, Id>(key(id), id); };
    if (order == Saved::SortingType::Ascending)
        std::ranges::sort(ids, std::less{}, place);
    else
        std::ranges::sort(ids, std::greater{}, place);
}

std::int64_t KeyOf(const EquipItem& item, SortingCondition condition) {
    switch (condition) {
    case SortingCondition::Part:
        return PartOrder(*EquipFunction::GetEquipData(item.equipId));
    case SortingCondition::Favorite:
        return item.favorite ? 1 : -1;
    case SortingCondition::Level:
        return EquipFunction::GetEquipData(item.equipId)->cond_level;
    case SortingCondition::Reinforcement:
        return std::int64_t(item.ability.size());
    default:
        return item.equipId;
    }
}

}

EquipTempData::EquipTempData() {
    for (auto& member : EquipCachList)
        member.fill(NONE);
}

void EquipTempData::Clear() {
    EquipTempData cleared;
    cleared.SelectCharacter = SelectCharacter;
    cleared.SelectPartIndex = SelectPartIndex;
    *this = std::move(cleared);
}

void EquipTempData::ChoosePart(std::int32_t part) {
    constexpr unsigned ALL = (1U << PARTS) - 1;
    SelectPartIndex = part;
    ChangePartFilter = std::uint8_t(ALL & ~(1U << part));
}

bool EquipTempData::isFilter(const Saved::Equip::FilterParam& filter, const EquipItem& item) const {
    const auto kind = item_equipment::GetData(item.equipId);
    if (!kind || IsHidden(PartOf(*kind), HiddenParts(filter)) || IsHidden(kind->rarity, filter.sacredtype) ||
        IsHidden(std::max(int(item.ability.size()) - 1, 0), filter.reinforcement))
        return false;
    const auto isPayable = [&item] {
        return EquipFunction::IsCheckCost(item.equipId, EquipFunction::MODE::Powerup, item.ability.size());
    };
    return filter.powerup == 0 || !IsHidden(isPayable() ? 0 : 1, filter.powerup);
}

void EquipTempData::SetupEquipList(ListType list) {
    const Saved::Equip::FilterParam& filter = Saves().equip.GetFilterParam(list);
    equipList.clear();
    for (const EquipItem& item : EquipFunction::UserEquip())
        if (isFilter(filter, item))
            equipList.push_back(item.id);

    const auto condition = SortingCondition(Saves().equip.GetSortType(list));
    const Saved::SortingType order = Saves().equip.GetOrderType(list);
    if (condition != SortingCondition::Acquisition)
        Sort(equipList, order, [&](std::int64_t id) { return KeyOf(EquipFunction::GetEquipItem(id), condition); });
    else if (order == Saved::SortingType::Descending)
        std::ranges::reverse(equipList); // they came in this order
}

void EquipTempData::SetupCreateList() {
    const Saved::Equip::FilterParam& filter = Saves().equip.GetFilterParam(ListType::Create);
    createList.clear();
    for (const item_equipment& kind : item_equipment::data())
        if (kind.release_flag != 0 && kind.slot1_ability_table_id >= 0 && kind.composition_id != NONE &&
            !IsHidden(PartOf(kind), HiddenParts(filter)))
            createList.push_back(kind.item_id);

    const auto condition = SortingCondition(Saves().equip.GetSortType(ListType::Create));
    Sort(createList, Saves().equip.GetOrderType(ListType::Create), [&](std::int32_t id) -> std::int64_t {
        const auto kind = EquipFunction::GetEquipData(id);
        return condition == SortingCondition::LevelCreate  ? kind->cond_level
               : condition == SortingCondition::PartCreate ? PartOrder(*kind)
                                                           : 0;
    });
}

void EquipTempData::InitViewEquipUniIdTmpList() {
    seenPieces = Saves().userData.ViewUniEquipeIdList();
}

bool EquipTempData::isNewEquipeIcon(std::int64_t instanceId) const {
    return std::ranges::count(seenPieces, instanceId) == 0;
}

void EquipTempData::AddViewEquipUniIdTmpList(std::int64_t instanceId) {
    if (isNewEquipeIcon(instanceId))
        seenPieces.push_back(instanceId);
}

bool EquipTempData::isChangeViewEquip() const {
    const SharedRows<EquipItem>& owned = EquipFunction::UserEquip();
    return seenPieces.size() != owned.size() ||
           std::ranges::any_of(owned, [&](const EquipItem& item) { return isNewEquipeIcon(item.id); });
}

void EquipTempData::ViewEquipListAllAupdate() {
    if (!isChangeViewEquip())
        return;
    seenPieces.clear();
    for (const EquipItem& item : EquipFunction::UserEquip())
        seenPieces.push_back(item.id);
}
