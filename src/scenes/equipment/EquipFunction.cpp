#include "scenes/equipment/EquipFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"

std::shared_ptr<const item_equipment> EquipFunction::GetEquipData(std::int32_t equipMasterId) {
    return ExpectRow<item_equipment>(equipMasterId, "想定外の装備ID:{0}");
}

std::shared_ptr<const item_equipment_base_status> EquipFunction::GetBaseStatusData(std::int32_t equipMasterId) {
    return GetEquipData(equipMasterId)->BaseStatus();
}

std::int32_t EquipFunction::GetBaseStatus(int statusIndex, std::size_t abilityCount,
                                          const item_equipment_base_status& row) {
    return row.Value(statusIndex, abilityCount);
}

const Mirror::OwnItemInfo::EquipItem& EquipFunction::GetEquipItem(std::int64_t id) {
    static const Mirror::OwnItemInfo::EquipItem NONE;
    if (id < 0)
        return NONE;
    const auto owned = UserDataRoot::Instance()->userData->item.GetEquip(id);
    if (!owned)
        throw std::runtime_error(Format("想定外の装備ID {0}", {id}));
    return *owned;
}
