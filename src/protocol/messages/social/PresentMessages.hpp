/*
 * Declares three calls on the present box: list it, take presents from it, and read its history.
 * The list and the history both return PresentBox entries, and the presentBoxId of an entry is
 * what a caller sends back to take it.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// The present box.

/// A present in the box.
struct PresentBox {
    std::int64_t presentBoxId = 0;
    std::int16_t itemType = 0;
    std::int32_t itemId = 0, itemNum = 0, titleDefType = 0, titleId = 0, descriptionDefType = 0, descriptionId = 0;
    std::int64_t limitDate = 0;
    FIELDS(presentBoxId, itemType, itemId, itemNum, titleDefType, titleId, descriptionDefType, descriptionId, limitDate)
};

/// What became of a present that the player took.
struct PbRewardResult {
    // Each present has its own code, so one reply can mix different outcomes. Read this one for
    // each entry as well as the response's common part.
    std::int16_t resultCode = 0;
    std::int64_t presentBoxId = 0;
    Item item;
    std::vector<ItemIns> itemInsList;
    FIELDS(resultCode, presentBoxId, item, itemInsList)
};

struct GetPresentBoxRequest : Request<0x1102> {
    std::int32_t page = 0;
    std::uint8_t limitedItem = 0;
    FIELDS(page, limitedItem)
};

struct GetPresentBoxResponse : Response<0x1102> {
    CommonResponse common;
    std::vector<PresentBox> presentBoxList;
    // pageSize comes before page here, in the members and in FIELDS, the reverse of the medal shop
    // and story lists. Keep that in mind when copying a paged response from one to the other.
    std::int32_t pageSize = 0, page = 0;
    std::uint8_t isNextPage = 0;
    FIELDS(common, presentBoxList, pageSize, page, isNextPage)
};

struct ReceivePresentBoxRequest : Request<0x1103> {
    // Several presents can be taken in one call. presentBoxId in the results tells which entry
    // belongs to which id.
    std::vector<std::int64_t> presentBoxIds;
    FIELDS(presentBoxIds)
};

struct ReceivePresentBoxResponse : Response<0x1103> {
    CommonResponse common;
    std::vector<PbRewardResult> givenItemList;
    std::int64_t zeny = 0;
    std::uint8_t notReceiveFlag = 0;
    FIELDS(common, givenItemList, zeny, notReceiveFlag)
};

struct GetPresentBoxHistoryRequest : Request<0x1104> {
    std::int32_t page = 0;
    FIELDS(page)
};

struct GetPresentBoxHistoryResponse : Response<0x1104> {
    CommonResponse common;
    std::vector<PresentBox> presentBoxList;
    std::int32_t pageSize = 0, page = 0;
    std::uint8_t isNextPage = 0;
    FIELDS(common, presentBoxList, pageSize, page, isNextPage)
};

using PresentMessages =
    MessageList<GetPresentBoxRequest, GetPresentBoxResponse, ReceivePresentBoxRequest, ReceivePresentBoxResponse,
                GetPresentBoxHistoryRequest, GetPresentBoxHistoryResponse>;
// Adds the three pairs that PresentMessages lists.
void AddPresentMessages(MessageTable& table);

}
