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

    /// What an ability is worth whose piece has this percentage of it. Those from 200000 on count in hundredths.
    static float GetEquipAbilityParam(std::int32_t abilityId, float param, float effectBase);

    /// A piece that the player owns; an empty one for an id below 0.
    static const Mirror::OwnItemInfo::EquipItem& GetEquipItem(std::int64_t id);
};
