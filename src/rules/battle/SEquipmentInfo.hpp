#pragma once

#include "data/player/OwnItemInfo.hpp"

/// An ability of a piece of equipment, as it goes into a battle. An empty one has the id -1.
struct SEquipmentAbilityInfo {
    std::int32_t abilityId = -1;
    std::int32_t effectParam1 = 0, effectParam2 = 0, effectParam3 = 0, effectParam4 = 0, effectParam5 = 0;

    SEquipmentAbilityInfo() = default;
    explicit SEquipmentAbilityInfo(const Mirror::OwnItemInfo::EquipItem::Ability& equipment)
        : abilityId(equipment.ability_id), effectParam1(equipment.ability_effect_param[0]),
          effectParam2(equipment.ability_effect_param[1]), effectParam3(equipment.ability_effect_param[2]),
          effectParam4(equipment.ability_effect_param[3]), effectParam5(equipment.ability_effect_param[4]) {}
};

/// A piece of equipment, as it goes into a battle.
struct SEquipmentInfo {
    std::int32_t equipmentId = -1; // of the table `item_equipment`
    SEquipmentAbilityInfo ability1, ability2, ability3;

    SEquipmentInfo() = default;
    explicit SEquipmentInfo(const Mirror::OwnItemInfo::EquipItem& equipItem) : equipmentId(equipItem.equipId) {
        const std::array slots{&ability1, &ability2, &ability3};
        for (std::size_t i = 0; i < std::min(slots.size(), equipItem.ability.size()); i++)
            *slots[i] = SEquipmentAbilityInfo(equipItem.ability[i]);
    }
};
