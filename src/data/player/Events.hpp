#pragma once

#include "protocol/messages/shop/TradingMessages.hpp"

namespace Zephyk::Api {
struct RankingEventInfo;
}

namespace Mirror {

/// What the exchange shop offers.
struct ExchangeData {
    Zephyk::Api::GetMedalShopItemListResponse shopInfo; // with the items of all pages
};

/// The standing in the current ranking event.
struct RankEvent {
    std::int32_t groupId = 0, status = 0;
    std::int64_t totalScore = 0, dailyScore = 0, bestScore = 0, dailyBestScore = 0;
    std::vector<std::int32_t> specialCharacterIdList;
    std::int32_t exPoint = 0;
    std::int32_t totalRank = 0, totalPercent = 0; // -1: the server told the other one
    std::int64_t totalRankUpdatedAt = 0;
    std::int32_t dailyRank = 0, dailyPercent = 0;
    std::int64_t dailyRankUpdatedAt = 0;
    std::uint8_t totalRankRewardReceivableFlg = 0, dailyRankRewardReceivableFlg = 0;

    /// After each of its battles, and whenever the player looks.
    void Update(const Zephyk::Api::RankingEventInfo& info);
};

/// The dialog that tells of items to be collected in a ranking event.
struct RankEventItemCollect {
    std::int32_t itemCollectRankEventId = -1; // the event whose items the player keeps; -1: none
    bool isOpenCollectDialog = false;
};

}
