#pragma once

#include "protocol/api/Equipment.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// A party of the player, with all its six positions.
struct PartyInfo {
    std::uint8_t partyId = 0;
    String10 partyName;
    std::vector<PartyCharacterEquipmentInfo> partyCharacters;
    FIELDS(partyId, partyName, partyCharacters)
};

/// A character of another player's party.
struct BattleCharacterInfo {
    std::int16_t characterId = 0;
    std::int64_t charaExp = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0, partyMemberId = 0;
    std::vector<BattleCharacterEquipmentInfo> equipmentInfoList;
    FIELDS(characterId, charaExp, charaLevel, charaRank, partyMemberId, equipmentInfoList)
};

}
