#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// A granted reward, with the changes of the holdings that it caused.
struct RewardResult {
    std::int16_t resultCode = 0;
    Item item;
    std::vector<ItemIns> itemInsList;
    FIELDS(resultCode, item, itemInsList)
};

/// Who collects more things at once than this, such as missions, asks for something that no packet has room for.
inline constexpr std::size_t MOST_COLLECTED = 90;

/// Zeny gained. `zenyEffect` is the gain with its bonuses, `zenyBase` without.
struct ZenyGainInfo {
    std::int16_t resultCode = 0;
    std::int64_t zeny = 0, zenyBase = 0, zenyExpect = 0, zenyEffect = 0;
    FIELDS(resultCode, zeny, zenyBase, zenyExpect, zenyEffect)
};

/// A reward for sparking points.
struct SpRewardItemInfo {
    std::int32_t spRewardId = 0;
    std::int16_t status = 0;
    Item rewardItem;
    std::int64_t spGained = 0, spNeed = 0;
    FIELDS(spRewardId, status, rewardItem, spGained, spNeed)
};

}
