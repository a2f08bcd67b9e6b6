#pragma once

#include "protocol/api/ItemCategory.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Users.hpp"
#include "standin/DesignTables.hpp"
#include "standin/StatusCode.hpp"

#include <limits>
#include <map>

namespace StandIn {

using master::ItemCategory;

/// In which a drink can be had and used. Without both dates there is no limit, as for the client.
struct Period {
    std::int64_t begin = 0, end = std::numeric_limits<std::int64_t>::max();
};
Period PeriodOf(const DesignRow& drink);

/// What a player holds, apart from characters and equipment.
struct Items {
    std::int64_t zeny = 3'000, vzpt = 30;
    Zephyk::Api::StoneStatus stones{.freeStone = 30};
    std::map<std::pair<ItemCategory::Type, std::int32_t>, std::int32_t> counts = {
        {{ItemCategory::GENERIC_MATERIAL, 1}, 50},
        {{ItemCategory::EXP, 1}, 3},
        {{ItemCategory::GASHA_TICKET, 1}, 1},
        {{ItemCategory::STAMINA_RECOVER, 1}, 3},
        {{ItemCategory::ASSIST_PHRASE, 0}, 1},
        {{ItemCategory::ASSIST_PHRASE, 1}, 1},
        {{ItemCategory::ASSIST_PHRASE, 2}, 1},
        {{ItemCategory::ASSIST_PHRASE, 3}, 1},
        {{ItemCategory::ASSIST_PHRASE, 4}, 1},
        {{ItemCategory::ASSIST_PHRASE, 5}, 1},
        {{ItemCategory::HONOR, 1}, 1}};
    FIELDS(zeny, vzpt, stones, counts)

    std::int32_t StoneCount() const { return stones.paidStone + stones.freeStone; }
    std::vector<Zephyk::Api::UserItem> Of(ItemCategory::Type category) const;
    std::vector<std::int32_t> IdsOf(ItemCategory::Type category) const;

    /// Returns what is left. Refuses when the player has fewer.
    std::int32_t Take(ItemCategory::Type category, const Zephyk::Api::UserItem& taken);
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
