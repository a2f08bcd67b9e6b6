#include "scenes/equipment/EquipFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"

#include <algorithm>
#include <cmath>

std::shared_ptr<const item_equipment> EquipFunction::GetEquipData(std::int32_t equipMasterId) {
    return ExpectRow<item_equipment>(equipMasterId, "想定外の装備ID:{0}");
}

std::shared_ptr<const item_equipment_base_status> EquipFunction::GetBaseStatusData(std::int32_t equipMasterId) {
    return ExpectRow<item_equipment_base_status>(GetEquipData(equipMasterId)->base_status_id,
                                                 "想定外のbase_status_id:{0}");
}

std::int32_t EquipFunction::GetBaseStatus(int statusIndex, std::size_t abilityCount,
                                          const item_equipment_base_status& row) {
    const auto column = [&](auto first, auto second, auto third) {
        return NumberedColumn(std::array{&(row.*first), &(row.*second), &(row.*third)}, statusIndex, 0);
    };
    using Row = item_equipment_base_status;
    std::int32_t status = column(&Row::effect1_param, &Row::effect2_param, &Row::effect3_param);
    if (abilityCount == 2 || abilityCount == 3)
        status += column(&Row::effect1_enhance1_param, &Row::effect2_enhance1_param, &Row::effect3_enhance1_param);
    if (abilityCount == 3)
        status += column(&Row::effect1_enhance2_param, &Row::effect2_enhance2_param, &Row::effect3_enhance2_param);
    return status;
}

float EquipFunction::GetEquipAbilityParam(std::int32_t abilityId, float param, float effectBase) {
    constexpr std::int32_t FIRST_FRACTION = 200000;
    const float product = param * effectBase;
    return abilityId < FIRST_FRACTION ? std::floor(product * 0.01f) : std::floor(product) * 0.01f;
}

const Mirror::OwnItemInfo::EquipItem& EquipFunction::GetEquipItem(std::int64_t id) {
    static const Mirror::OwnItemInfo::EquipItem NONE;
    if (id < 0)
        return NONE;
    const auto& owned = UserDataRoot::Instance()->userData->item.equipItems;
    const auto found = std::ranges::find(owned, id, &Mirror::OwnItemInfo::EquipItem::id);
    if (found == owned.end())
        throw std::runtime_error(Format("想定外の装備ID {0}", {id}));
    return *found;
}
