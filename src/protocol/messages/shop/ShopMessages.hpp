/*
 * Defines the messages that list the products sold for money, read the stone balance and page
 * through past purchases. None of these requests buys anything: they only read, and none has a
 * nonce. The product list keeps its page numbers directly in the response, while the history wraps
 * them with its entries in PurchaseHistory.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// The shop for stones.

/// A product for money, with its ids in the app stores.
struct ShopProduct {
    std::int32_t shopItemId = 0, shopItemCategory = 0, shopSeriesId = 0, stepNumber = 0, saleId = 0, productNameId = 0,
                 productNum = 0, productVipId = 0;
    String500 icon;
    std::int64_t startDate = 0, endDate = 0;
    std::int16_t displayOrder = 0;
    std::int32_t purchasableCount = 0, resetMode = 0, productPrice = 0;
    // Two regions, two app stores and two variants, with and without `Undiscount`, give 2 x 2 x 2
    // = 8 ids. A client has to pick the one that fits its region and store.
    String100 jpnIosProductId, jpnIosUndiscountProductId, jpnAndroidProductId, jpnAndroidUndiscountProductId,
        otherIosProductId, otherIosUndiscountProductId, otherAndroidProductId, otherAndroidUndiscountProductId;
    std::int64_t vipEndDate = 0;
    std::int32_t remainingCount = 0;
    std::vector<Item> bonusItemList;
    FIELDS(shopItemId, shopItemCategory, shopSeriesId, stepNumber, saleId, productNameId, productNum, productVipId,
           icon, startDate, endDate, displayOrder, purchasableCount, resetMode, productPrice, jpnIosProductId,
           jpnIosUndiscountProductId, jpnAndroidProductId, jpnAndroidUndiscountProductId, otherIosProductId,
           otherIosUndiscountProductId, otherAndroidProductId, otherAndroidUndiscountProductId, vipEndDate,
           remainingCount, bonusItemList)
};

/// A purchase of the past.
struct PurchaseLog {
    std::int32_t shopItemId = 0, shopItemCategory = 0;
    // A past purchase has a single product id, since the region, store and variant were settled
    // when it was made.
    String64 productId;
    std::int32_t productNameId = 0, productNum = 0;
    // The price is text with a currency beside it, unlike the integer `productPrice` of a
    // ShopProduct. Parse it and compare currencies before adding up purchases.
    String16 price, currencyCode;
    std::int64_t purchaseDate = 0;
    FIELDS(shopItemId, shopItemCategory, productId, productNameId, productNum, price, currencyCode, purchaseDate)
};

/// A page of purchases.
struct PurchaseHistory {
    std::int32_t currentPage = 0, totalPage = 0, pageSize = 0;
    std::vector<PurchaseLog> purchaseLogList;
    FIELDS(currentPage, totalPage, pageSize, purchaseLogList)
};

struct GetShopItemListRequest : Request<0x1500> {
    std::int32_t page = 0;
    // Both start at 0, so the caller must set them to say which platform and `romType` the list is
    // for.
    std::int16_t platformCode = 0, romType = 0;
    FIELDS(page, platformCode, romType)
};

struct GetShopItemListResponse : Response<0x1500> {
    CommonResponse common;
    std::int32_t currentPage = 0, totalPage = 0, pageSize = 0;
    std::int16_t age = 0;
    std::vector<ShopProduct> shopItemList;
    FIELDS(common, currentPage, totalPage, pageSize, age, shopItemList)
};

struct GetBalanceRequest : Request<0x1502> {};

struct GetBalanceResponse : Response<0x1502> {
    CommonResponse common;
    // GetHomeInfoResponse carries the same type, so one piece of code can take the balance from
    // either answer.
    StoneStatus stoneStatus;
    FIELDS(common, stoneStatus)
};

struct GetPurchaseHistoryRequest : Request<0x1510> {
    std::int32_t page = 0;
    FIELDS(page)
};

struct GetPurchaseHistoryResponse : Response<0x1510> {
    CommonResponse common;
    // The page numbers are one level down, at `purchaseHistory.currentPage`, and not beside
    // `common`.
    PurchaseHistory purchaseHistory;
    FIELDS(common, purchaseHistory)
};

using ShopMessages = MessageList<GetShopItemListRequest, GetShopItemListResponse, GetBalanceRequest, GetBalanceResponse,
                                 GetPurchaseHistoryRequest, GetPurchaseHistoryResponse>;
void AddShopMessages(MessageTable& table);

}
