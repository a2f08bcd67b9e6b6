/*
 * Declares the messages of two shops: the medal shop (ids 0x1505 and 0x1506) and the trading shop
 * (0x1511 to 0x1514). A request and its response are tied by the same id in their base templates.
 * In the trading shop the calls build on one another: the group list yields a tradingGroupId, that
 * id selects an item list, and a tradingItemId from there is what a trade names. The MessageList
 * at the end gathers both halves of each pair for AddTradingMessages.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Exchange shops.

/// A shelf of the exchange shop.
struct TradingGroupSummary {
    std::int32_t tradingGroupId = 0;
    std::uint8_t groupCategory = 0;
    std::int32_t requisiteItemType = 0, displayCount = 0, reshufflePrice = 0, reshufflePrice2 = 0;
    std::int64_t startDate = 0, endDate = 0;
    FIELDS(tradingGroupId, groupCategory, requisiteItemType, displayCount, reshufflePrice, reshufflePrice2, startDate,
           endDate)
};

/// Something in the exchange shop.
struct TradingItemSummary {
    // tradingGroupId ties the item to its TradingGroupSummary, and tradingItemId is what
    // TradeItemRequest names.
    std::int32_t tradingItemId = 0, tradingGroupId = 0;
    std::uint8_t saleType = 0;
    std::int32_t tradableCount = 0, remainingCount = 0, requisiteItemId = 0, price = 0, discountPrice = 0, itemType = 0,
                 itemId = 0, itemNum = 0;
    std::uint8_t free = 0;
    FIELDS(tradingItemId, tradingGroupId, saleType, tradableCount, remainingCount, requisiteItemId, price,
           discountPrice, itemType, itemId, itemNum, free)
};

/// From one time up to another.
struct Period {
    std::int64_t from = 0, to = 0;
    FIELDS(from, to)
};

/// Something in the medal shop.
struct MedalShopItemInfo {
    std::int32_t medalShopItemId = 0;
    // Only 16 bits here but 32 in TradeMedalItemRequest, so copying it into the request widens it
    // without loss.
    std::int16_t saleId = 0;
    std::int32_t medalGroupId = 0;
    std::int16_t itemType = 0;
    std::int32_t itemId = 0, itemNum = 0, medalId = 0, needMedals = 0, recommendFlg = 0, dailyFlg = 0,
                 undiscountedPrice = 0;
    Period period;
    std::int32_t tradableCount = 0, tradedCount = 0;
    FIELDS(medalShopItemId, saleId, medalGroupId, itemType, itemId, itemNum, medalId, needMedals, recommendFlg,
           dailyFlg, undiscountedPrice, period, tradableCount, tradedCount)
};

struct GetMedalShopItemListRequest : Request<0x1505> {
    // One byte, so the count wraps from 255 to 0. The trading shop's item list takes a 32-bit page
    // instead.
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetMedalShopItemListResponse : Response<0x1505> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<MedalShopItemInfo> medalShopItemList;
    FIELDS(common, page, pageSize, lastPage, medalShopItemList)
};

struct TradeMedalItemRequest : Request<0x1506> {
    // Names the entry by two ids that MedalShopItemInfo also holds. Unlike TradeItemRequest, this
    // trade has no nonce.
    std::int32_t medalShopItemId = 0, saleId = 0, tradeCount = 0;
    FIELDS(medalShopItemId, saleId, tradeCount)
};

struct TradeMedalItemResponse : Response<0x1506> {
    CommonResponse common;
    ItemIns medalItemInsVar;
    RewardResult tradeItem;
    FIELDS(common, medalItemInsVar, tradeItem)
};

// No page or group id here, so a caller can't ask for a single group.
struct GetTradingGroupListRequest : Request<0x1511> {};

struct GetTradingGroupListResponse : Response<0x1511> {
    CommonResponse common;
    std::vector<TradingGroupSummary> tradingGroups;
    FIELDS(common, tradingGroups)
};

struct GetTradingItemListRequest : Request<0x1512> {
    std::int32_t page = 0, tradingGroupId = 0;
    FIELDS(page, tradingGroupId)
};

struct GetTradingItemListResponse : Response<0x1512> {
    CommonResponse common;
    std::int32_t currentPage = 0, totalPage = 0, pageSize = 0, reshuffleDailyCount = 0;
    std::vector<TradingItemSummary> tradingItems;
    FIELDS(common, currentPage, totalPage, pageSize, reshuffleDailyCount, tradingItems)
};

struct TradeItemRequest : Request<0x1513> {
    std::int32_t tradingItemId = 0, tradingCount = 0;
    // Starts at 0, so a sender that never sets it repeats the same value with every trade.
    std::int64_t nonce = 0;
    FIELDS(tradingItemId, tradingCount, nonce)
};

struct TradeItemResponse : Response<0x1513> {
    CommonResponse common;
    std::int32_t tradedItemType = 0, tradedItemId = 0;
    // These counts are 64 bits wide although itemNum in TradingItemSummary has 32, so storing them
    // in the narrower type can lose the upper half.
    std::int64_t tradedItemNum = 0, afterItemNum = 0;
    std::int32_t newItemType = 0, newItemId = 0;
    std::int64_t newItemNum = 0;
    FIELDS(common, tradedItemType, tradedItemId, tradedItemNum, afterItemNum, newItemType, newItemId, newItemNum)
};

struct ReshuffleTradingItemListRequest : Request<0x1514> {
    std::int32_t tradingGroupId = 0;
    std::int64_t nonce = 0;
    FIELDS(tradingGroupId, nonce)
};

struct ReshuffleTradingItemListResponse : Response<0x1514> {
    CommonResponse common;
    // The reply has this count but no items. To see the group's items after a reshuffle, a caller
    // has to send GetTradingItemListRequest with the same tradingGroupId.
    std::int32_t afterStoneNum = 0;
    FIELDS(common, afterStoneNum)
};

using TradingMessages =
    MessageList<GetMedalShopItemListRequest, GetMedalShopItemListResponse, TradeMedalItemRequest,
                TradeMedalItemResponse, GetTradingGroupListRequest, GetTradingGroupListResponse,
                GetTradingItemListRequest, GetTradingItemListResponse, TradeItemRequest, TradeItemResponse,
                ReshuffleTradingItemListRequest, ReshuffleTradingItemListResponse>;
// Hands over the list as a whole, so a new message struct must also be named in TradingMessages or
// this function won't add it.
void AddTradingMessages(MessageTable& table);

}
