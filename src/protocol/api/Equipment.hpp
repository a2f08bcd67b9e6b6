#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// A piece of equipment that the player owns, with three slots for abilities.
struct EquipmentInfo {
    std::int64_t equipmentInsId = 0;
    std::int32_t equipmentId = 0;
    std::uint8_t lockFlag = 0;
    std::int32_t slot1AbilityId = 0;
    std::int16_t slot1Effect1Param = 0, slot1Effect2Param = 0, slot1Effect3Param = 0, slot1Effect4Param = 0,
                 slot1Effect5Param = 0;
    std::int32_t slot2AbilityId = 0;
    std::int16_t slot2Effect1Param = 0, slot2Effect2Param = 0, slot2Effect3Param = 0, slot2Effect4Param = 0,
                 slot2Effect5Param = 0;
    std::int32_t slot3AbilityId = 0;
    std::int16_t slot3Effect1Param = 0, slot3Effect2Param = 0, slot3Effect3Param = 0, slot3Effect4Param = 0,
                 slot3Effect5Param = 0;
    FIELDS(equipmentInsId, equipmentId, lockFlag, slot1AbilityId, slot1Effect1Param, slot1Effect2Param,
           slot1Effect3Param, slot1Effect4Param, slot1Effect5Param, slot2AbilityId, slot2Effect1Param,
           slot2Effect2Param, slot2Effect3Param, slot2Effect4Param, slot2Effect5Param, slot3AbilityId,
           slot3Effect1Param, slot3Effect2Param, slot3Effect3Param, slot3Effect4Param, slot3Effect5Param)
};

/// One position of a party. An empty one has the character -1.
struct PartyCharacterEquipmentInfo {
    std::int16_t characterId = 0;
    std::uint8_t partyMemberId = 0;
    std::vector<std::int64_t> equipmentInsIds;
    std::int16_t supportSkill = 0;
    FIELDS(characterId, partyMemberId, equipmentInsIds, supportSkill)
};

/// A piece of equipment that another player's character wears.
struct BattleCharacterEquipmentInfo {
    std::int32_t equipmentId = 0, slot1AbilityId = 0;
    std::int16_t slot1Effect1Param = 0, slot1Effect2Param = 0, slot1Effect3Param = 0, slot1Effect4Param = 0,
                 slot1Effect5Param = 0;
    std::int32_t slot2AbilityId = 0;
    std::int16_t slot2Effect1Param = 0, slot2Effect2Param = 0, slot2Effect3Param = 0, slot2Effect4Param = 0,
                 slot2Effect5Param = 0;
    std::int32_t slot3AbilityId = 0;
    std::int16_t slot3Effect1Param = 0, slot3Effect2Param = 0, slot3Effect3Param = 0, slot3Effect4Param = 0,
                 slot3Effect5Param = 0;
    FIELDS(equipmentId, slot1AbilityId, slot1Effect1Param, slot1Effect2Param, slot1Effect3Param, slot1Effect4Param,
           slot1Effect5Param, slot2AbilityId, slot2Effect1Param, slot2Effect2Param, slot2Effect3Param,
           slot2Effect4Param, slot2Effect5Param, slot3AbilityId, slot3Effect1Param, slot3Effect2Param,
           slot3Effect3Param, slot3Effect4Param, slot3Effect5Param)
};

}
