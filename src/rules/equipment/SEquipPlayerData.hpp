#pragma once

#include "data/master/ItemGroup.hpp"
#include "data/player/Party.hpp"

#include <vector>

namespace Zephyk::Api {
struct BattleCharacterInfo;
}

/// What a member of a party wears, and what it can't wear.
struct SEquipPlayerData {
    std::int32_t party_id = 0, party_index = 0;
    std::int32_t character_id = -1; // -1: an empty slot
    // Known of members in the records of battles only
    std::int32_t equip_size = 0, character_lv = 0, character_rank = 0;
    std::vector<std::int32_t> cond_disable_list; // kinds that it can't wear, by their master ids
    /// By slot, -1 for none: the place among the player's equipment, or the master id for a record of a battle.
    std::vector<std::int32_t> equip_data_list;

    SEquipPlayerData(std::int32_t partyId, const Mirror::Party::PartyInfo::PartyCharacter& member);
    SEquipPlayerData(std::int32_t partyId, const Zephyk::Api::BattleCharacterInfo& member);

    // Of what the player owns; -1 for none
    std::vector<std::int64_t> GetEquipUniqeIdList() const;
    std::vector<std::int32_t> GetEquipIdList() const;
    void UpdateCondList();

    /// Whether the character has the elements that a piece asks for. Its level is asked elsewhere.
    static bool Suits(std::int32_t characterId, const item_equipment& kind);
};
