#pragma once

#include "data/master/ItemGroup.hpp"
#include "data/player/OwnItemInfo.hpp"

/// The rules of equipment. Look-ups throw when there is no such row or piece.
struct EquipFunction {
    static std::shared_ptr<const item_equipment> GetEquipData(std::int32_t equipMasterId);
    static std::shared_ptr<const item_equipment_base_status> GetBaseStatusData(std::int32_t equipMasterId);

    /// One of a piece's three values, from 1 on; 0 for any other. It grows with the second and the third ability.
    static std::int32_t GetBaseStatus(int statusIndex, std::size_t abilityCount,
                                      const item_equipment_base_status& baseStatus);

    /// A piece that the player owns; an empty one for an id below 0. Whoever keeps it asks `OwnItemInfo::GetEquip`.
    static const Mirror::OwnItemInfo::EquipItem& GetEquipItem(std::int64_t id);
};
