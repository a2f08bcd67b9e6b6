#pragma once

#include "protocol/messages/shop/ShopMessages.hpp"
#include "standin/Player.hpp"

namespace StandIn {

/// What a player has bought for money. The app stores sell it; the game's servers only hear of it.
struct StoneShop {
    /// Brings rewards for a while. Times are Unix milliseconds.
    struct Pass {
        std::int64_t end = 0, nextReward = 0;
        std::int32_t received = 0;
        Json design, rewards; // its rows, as the tables had them last
        FIELDS(end, nextReward, received, design, rewards)
    };

    std::vector<Zephyk::Api::PurchaseLog> purchases; // the newest first
    std::map<std::int32_t, Pass> passes;             // by their ids, which are those of their products
    FIELDS(purchases, passes)

    /// As a store reports it. Refuses what isn't on sale.
    static void Buy(Player& player, std::int32_t shopItemId);
};

}
