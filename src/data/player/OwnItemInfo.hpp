#pragma once

#include "data/player/SharedRows.hpp"
#include "engine/core/Event.hpp"
#include "protocol/api/Equipment.hpp"
#include "protocol/api/Users.hpp"

#include <array>
#include <cstdint>
#include <map>
#include <vector>

namespace Mirror {

/// Everything the player owns except characters. All amounts are totals, as the server reports them.
class OwnItemInfo {
public:
    struct CharacterShard {
        std::int32_t id = 0; // of the character
        std::int32_t count = 0;
    };

    /// One piece of equipment.
    struct EquipItem {
        struct Ability {
            std::int32_t ability_id = 0;
            std::array<std::int32_t, 5> ability_effect_param{};
        };

        EquipItem() = default;
        explicit EquipItem(const Zephyk::Api::EquipmentInfo& owned);
        /// A piece that another player's character wears.
        explicit EquipItem(const Zephyk::Api::BattleCharacterEquipmentInfo& worn);

        std::int64_t id = -1;      // of this piece; -1 when the player doesn't own it
        std::int32_t equipId = -1; // of the table `item_equipment`
        bool favorite = false;     // locked by the player
        std::vector<Ability> ability;
    };

    struct ItemParam {
        std::int32_t id = 0, num = 0;
    };

    std::int64_t Zeny() const { return zeny; }
    std::int64_t Vzpt() const { return vzpt; }
    std::int32_t Stones() const { return stones; } // free and paid ones
    const Zephyk::Api::StoneStatus& GetStoneStatus() const { return stoneStatus; }
    void UpdateZeny(std::int64_t value);
    void UpdateVzpt(std::int64_t value);
    void UpdateStones(std::int32_t value);
    void UpdateStoneStatus(const Zephyk::Api::StoneStatus& status);

    /// Adds an entry of 0 for a character without one.
    std::shared_ptr<CharacterShard> GetShard(std::int32_t characterId);
    /// 0 for a character without an entry, which stays without.
    std::int32_t ShardCount(std::int32_t characterId) const;
    void UpdateCharacterShard(std::int32_t characterId, std::int32_t count);

    std::int32_t GetOtherItemNum(std::int32_t itemType, std::int32_t id) const;
    void UpdateOtherItem(std::int32_t itemType, std::int32_t id, std::int32_t num);

    /// Nothing when the player doesn't own the piece.
    std::shared_ptr<EquipItem> GetEquip(std::int64_t id) const { return equipItems.Find(&EquipItem::id, id); }
    /// Adds an ability to the owned piece of this id. Throws when there is none.
    void UpdateEquip(std::int64_t id, const EquipItem::Ability& ability);

    /// Amounts have changed.
    Event changed;

    SharedRows<CharacterShard> characterShards;
    SharedRows<EquipItem> equipItems;
    std::vector<std::int64_t> unknownEquipItemIds; // pieces that came after the last download of equipment

    /// Items of all other categories, each category in the order in which its items came.
    std::map<std::int32_t, std::vector<ItemParam>> otherItem;

private:
    std::int64_t zeny = 0, vzpt = 0;
    std::int32_t stones = 0;
    Zephyk::Api::StoneStatus stoneStatus;
};

}
