/*
 * Models a dispatch from unlocking a line to collecting the result. GetDispatchInfoResponse
 * delivers the lines and the items, and StartDispatchRequest then refers to them by dlId and
 * diInsId and adds the characters. Aborting and completing need only the dlId and a nonce, and
 * both answers list characters again. DispatchMessages holds the pairs that AddDispatchMessages
 * hands to the table.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Characters that are sent out to bring something back.

/// A line on which characters are sent out.
struct DispatchLine {
    std::int16_t dlId = 0;
    String64 dlName;
    std::uint8_t dlStatus = 0;
    // The item to unlock the line is described by three members together: category, id and number.
    // The id should not be read without its category.
    std::int32_t dlUnlockItemCategory = 0, dlUnlockItemId = 0, dlUnlockItemNum = 0;
    std::int16_t usageCount = 0, remainingUsageCount = 0;
    // DispatchItem has the same two ids in the same widths, so a line in dlList can be matched
    // with its entry in diList.
    std::int64_t diInsId = 0;
    std::int16_t diId = 0;
    std::int64_t arrivalTime = 0;
    // Ids have 16 bits here and in the start, abort and complete messages. Code that keeps
    // character ids in 32 bits must stay at or below 32767 when it fills such a list.
    std::vector<std::int16_t> characterList;
    FIELDS(dlId, dlName, dlStatus, dlUnlockItemCategory, dlUnlockItemId, dlUnlockItemNum, usageCount,
           remainingUsageCount, diInsId, diId, arrivalTime, characterList)
};

/// An item that speeds up a dispatch.
struct DispatchItem {
    std::int64_t diInsId = 0;
    std::int16_t diId = 0;
    std::int64_t acquisitionTime = 0, expirationTime = 0;
    std::uint8_t isUsing = 0;
    FIELDS(diInsId, diId, acquisitionTime, expirationTime, isUsing)
};

/// What a dispatch brought back.
struct DispatchAcquiredItem {
    std::int16_t itemCategory = 0;
    std::int32_t itemId = 0;
    std::int16_t additionalCount = 0;
    std::int32_t currentCount = 0;
    FIELDS(itemCategory, itemId, additionalCount, currentCount)
};

struct UnlockDispatchLineRequest : Request<0x1450> {
    std::int16_t dlId = 0;
    FIELDS(dlId)
};

struct UnlockDispatchLineResponse : Response<0x1450> {
    CommonResponse common;
    ItemIns item;
    FIELDS(common, item)
};

struct GetDispatchInfoRequest : Request<0x1451> {};

struct GetDispatchInfoResponse : Response<0x1451> {
    CommonResponse common;
    std::vector<DispatchLine> dlList;
    std::vector<DispatchItem> diList;
    std::vector<std::int32_t> rewardBoostInfoList;
    FIELDS(common, dlList, diList, rewardBoostInfoList)
};

struct StartDispatchRequest : Request<0x1452> {
    std::int16_t dlId = 0;
    // Takes the 64-bit diInsId of a DispatchItem, not its 16-bit diId. It stays 0 if the caller
    // sets nothing.
    std::int64_t diInsId = 0;
    std::vector<std::int16_t> characterList;
    std::int32_t stoneFlg = 0;
    std::int64_t nonce = 0;
    FIELDS(dlId, diInsId, characterList, stoneFlg, nonce)
};

struct StartDispatchResponse : Response<0x1452> {
    CommonResponse common;
    // The two amounts differ in width, 64 bits for zeny and 32 for stone, so they should not share
    // one narrow variable.
    std::int64_t zeny = 0;
    std::int32_t stone = 0;
    FIELDS(common, zeny, stone)
};

struct AbortDispatchRequest : Request<0x1453> {
    std::int16_t dlId = 0;
    std::int64_t nonce = 0;
    FIELDS(dlId, nonce)
};

struct AbortDispatchResponse : Response<0x1453> {
    CommonResponse common;
    // The request gave only a dlId, so this list lets the caller update the characters without
    // looking up the line.
    std::vector<std::int16_t> characterList;
    FIELDS(common, characterList)
};

struct CompleteDispatchRequest : Request<0x1454> {
    std::int16_t dlId = 0;
    std::int64_t nonce = 0;
    FIELDS(dlId, nonce)
};

struct CompleteDispatchResponse : Response<0x1454> {
    CommonResponse common;
    std::int16_t resultGrade = 0;
    std::vector<std::int16_t> characterList;
    std::vector<RewardResult> acquiredItemList;
    FIELDS(common, resultGrade, characterList, acquiredItemList)
};

using DispatchMessages =
    MessageList<UnlockDispatchLineRequest, UnlockDispatchLineResponse, GetDispatchInfoRequest, GetDispatchInfoResponse,
                StartDispatchRequest, StartDispatchResponse, AbortDispatchRequest, AbortDispatchResponse,
                CompleteDispatchRequest, CompleteDispatchResponse>;
void AddDispatchMessages(MessageTable& table);

}
