/*
 * Defines the messages that list the draws on offer, execute one and page through those of the
 * past. The three exchanges are independent in their types: each has its own request and a
 * response that starts with CommonResponse. Only ExecuteGashaRequest carries a nonce, as the other
 * two just read.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Character draws.

/// A draw that can be bought now.
struct GashaInfo {
    // The cost is spread over three numbers, type, id and count. The history has it as one Item,
    // and the answer to a draw as an ItemIns.
    std::int32_t gashaPackId = 0, gashaPackNameId = 0, gashaPackDetailId = 0, gashaSeriesId = 0, consumeItemType = 0,
                 consumeItemId = 0, consumeItemNum = 0;
    std::vector<Item> bonusItemList;
    std::uint8_t bonusLotFlag = 0;
    std::int32_t currentDrawCount = 0, limitDrawCount = 0;
    std::int64_t beginDate = 0, endDate = 0;
    std::uint8_t startDashFlag = 0;
    std::int64_t startDashLimit = 0;
    std::int32_t maxStep = 0, stepNumber = 0, lastStep = 0;
    std::uint8_t returnToHeadFlag = 0;
    std::int32_t resetMode = 0;
    FIELDS(gashaPackId, gashaPackNameId, gashaPackDetailId, gashaSeriesId, consumeItemType, consumeItemId,
           consumeItemNum, bonusItemList, bonusLotFlag, currentDrawCount, limitDrawCount, beginDate, endDate,
           startDashFlag, startDashLimit, maxStep, stepNumber, lastStep, returnToHeadFlag, resetMode)
};

/// What one draw brought.
struct GashaItem {
    // Both items are plain values, so the second exists even if nothing filled it in; a reader has
    // to look at its content.
    Item gashaItem1, gashaItem2;
    FIELDS(gashaItem1, gashaItem2)
};

/// A draw of the past.
struct GashaItemHistory {
    std::int64_t gashaDatetime = 0;
    std::int32_t gashaId = 0;
    Item consumeItem;
    std::vector<GashaItem> gashaItemList;
    FIELDS(gashaDatetime, gashaId, consumeItem, gashaItemList)
};

struct ExecuteGashaRequest : Request<0x1250> {
    std::int32_t gashaId = 0;
    // Stays 0 until the caller sets it.
    std::int64_t nonce = 0;
    FIELDS(gashaId, nonce)
};

struct ExecuteGashaResponse : Response<0x1250> {
    CommonResponse common;
    // The bonus items are RewardResult entries here, but plain Item entries in GashaInfo, so the
    // two lists of that name can't be assigned to each other.
    std::vector<RewardResult> gashaRewardList, bonusItemList;
    ItemIns consumeItem;
    FIELDS(common, gashaRewardList, bonusItemList, consumeItem)
};

struct GetGashaInfoRequest : Request<0x1251> {};

struct GetGashaInfoResponse : Response<0x1251> {
    CommonResponse common;
    std::vector<GashaInfo> gashaInfoList;
    FIELDS(common, gashaInfoList)
};

struct GetGashaItemHistoryRequest : Request<0x1252> {
    std::int32_t page = 0;
    FIELDS(page)
};

struct GetGashaItemHistoryResponse : Response<0x1252> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    // Two levels deep: each entry is one execution with its time and cost, and holds its own list
    // of what it brought.
    std::vector<GashaItemHistory> gashaItemHistoryList;
    FIELDS(common, page, pageSize, lastPage, gashaItemHistoryList)
};

using GashaMessages = MessageList<ExecuteGashaRequest, ExecuteGashaResponse, GetGashaInfoRequest, GetGashaInfoResponse,
                                  GetGashaItemHistoryRequest, GetGashaItemHistoryResponse>;
void AddGashaMessages(MessageTable& table);

}
