#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Users.hpp"
#include "standin/DesignTables.hpp"
#include "standin/StatusCode.hpp"

#include <limits>
#include <map>

namespace StandIn {

/// The kinds of items, as the messages number them.
enum class ItemCategory : std::uint8_t {
    Stone = 1,
    Zeny = 2,
    Shard = 3,
    Equipment = 7,
    Exchange = 8,
    GashaTicket = 9,
    SkipTicket = 17,
    General = 19,
    GenericMaterial = 20,
    Exp = 21,
    EquipStone = 22,
    StaminaRecover = 23,
    VzPoint = 24,
    OnlineStaminaRecover = 25,
    AssistPhrase = 26,
    EventPoint = 27,
    Honor = 29,
    EventSpecialItem = 30,
    Character = 103 // who has come with the first shards
};

/// The design table of the items of each kind that has one.
const std::map<ItemCategory, std::string_view>& ItemTables();

/// In which a drink can be had and used. Without both dates there is no limit, as for the client.
struct Period {
    std::int64_t begin = 0, end = std::numeric_limits<std::int64_t>::max();
};
Period PeriodOf(const DesignRow& drink);

/// What a player holds, apart from characters and equipment.
struct Items {
    std::int64_t zeny = 3'000, vzpt = 30;
    Zephyk::Api::StoneStatus stones{.freeStone = 30};
    std::map<std::pair<ItemCategory, std::int32_t>, std::int32_t> counts = {{{ItemCategory::GenericMaterial, 1}, 50},
                                                                            {{ItemCategory::Exp, 1}, 3},
                                                                            {{ItemCategory::GashaTicket, 1}, 1},
                                                                            {{ItemCategory::StaminaRecover, 1}, 3},
                                                                            {{ItemCategory::AssistPhrase, 0}, 1},
                                                                            {{ItemCategory::AssistPhrase, 1}, 1},
                                                                            {{ItemCategory::AssistPhrase, 2}, 1},
                                                                            {{ItemCategory::AssistPhrase, 3}, 1},
                                                                            {{ItemCategory::AssistPhrase, 4}, 1},
                                                                            {{ItemCategory::AssistPhrase, 5}, 1},
                                                                            {{ItemCategory::Honor, 1}, 1}};
    FIELDS(zeny, vzpt, stones, counts)

    std::int32_t StoneCount() const { return stones.paidStone + stones.freeStone; }
    std::vector<Zephyk::Api::UserItem> Of(ItemCategory category) const;
    std::vector<std::int32_t> IdsOf(ItemCategory category) const;

    /// Returns what is left. Refuses when the player has fewer.
    std::int32_t Take(ItemCategory category, const Zephyk::Api::UserItem& taken);
};

/// Adds the price of what was sold, and tells the client. What the player can't hold is lost.
template <class Reply>
Reply Sell(Items& items, std::int64_t price) {
    const std::int64_t limit = DesignSetting("zeny_limit");
    Reply reply;
    reply.beforeZeny = items.zeny;
    if (items.zeny + price > limit)
        reply.resultStatus = StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_DROP;
    reply.currentZeny = reply.totalZeny = items.zeny = std::min(items.zeny + price, limit);
    return reply;
}

}
