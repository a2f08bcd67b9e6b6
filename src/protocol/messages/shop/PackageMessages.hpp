/*
 * Defines two groups of messages: one for VIP rewards and one for packages bought in the shop. An
 * id from GetAvailableVipIdListResponse can go into GetVipRewardInfoRequest to read the state and
 * into GiveVipRewardRequest to collect. A `shopPackageId` from the paged product list goes into
 * PurchasePackageProductRequest, the only request here with a nonce.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Packages and VIP rewards.

/// A package in the shop.
struct PackageProduct {
    std::int32_t shopPackageId = 0;
    std::uint8_t saleType = 0;
    // The normal and the reduced price are both sent, so the client has no discount to compute.
    std::int32_t purchasableCount = 0, remainingCount = 0, resetMode = 0, price = 0, discountPrice = 0;
    std::int64_t startDate = 0, endDate = 0;
    // The content of the package and its extras are separate lists; show both to give the full
    // content.
    std::vector<Item> packageItems, bonusItems;
    FIELDS(shopPackageId, saleType, purchasableCount, remainingCount, resetMode, price, discountPrice, startDate,
           endDate, packageItems, bonusItems)
};

struct GetVipRewardInfoRequest : Request<0x1507> {
    std::int32_t vipId = 0;
    FIELDS(vipId)
};

struct GetVipRewardInfoResponse : Response<0x1507> {
    CommonResponse common;
    std::int16_t vipStatus = 0;
    std::int64_t vipEndDate = 0;
    std::int32_t vipReceiveCount = 0, vipMaxCount = 0;
    std::int64_t nextVipRewardDate = 0;
    FIELDS(common, vipStatus, vipEndDate, vipReceiveCount, vipMaxCount, nextVipRewardDate)
};

struct GiveVipRewardRequest : Request<0x1508> {
    std::int32_t vipId = 0;
    FIELDS(vipId)
};

struct GiveVipRewardResponse : Response<0x1508> {
    CommonResponse common;
    // A list, so one collected reward can consist of several items or of none.
    std::vector<RewardResult> vipRewardItemList;
    FIELDS(common, vipRewardItemList)
};

struct GetAvailableVipIdListRequest : Request<0x1509> {};

struct GetAvailableVipIdListResponse : Response<0x1509> {
    CommonResponse common;
    std::vector<std::int32_t> vipIdList;
    FIELDS(common, vipIdList)
};

struct GetPackageProductListRequest : Request<0x1515> {
    std::int32_t page = 0;
    FIELDS(page)
};

struct GetPackageProductListResponse : Response<0x1515> {
    CommonResponse common;
    std::int32_t currentPage = 0, totalPage = 0, pageSize = 0;
    std::vector<PackageProduct> packages;
    FIELDS(common, currentPage, totalPage, pageSize, packages)
};

struct PurchasePackageProductRequest : Request<0x1516> {
    // The count starts at 0 and not at 1, so the caller must set it even to buy a single package.
    std::int32_t shopPackageId = 0, purchaseCount = 0;
    std::int64_t nonce = 0;
    FIELDS(shopPackageId, purchaseCount, nonce)
};

struct PurchasePackageProductResponse : Response<0x1516> {
    CommonResponse common;
    // The answer names a number of stones but not the items bought; those are known from the
    // PackageProduct.
    std::int32_t afterTotalStone = 0;
    FIELDS(common, afterTotalStone)
};

using PackageMessages =
    MessageList<GetVipRewardInfoRequest, GetVipRewardInfoResponse, GiveVipRewardRequest, GiveVipRewardResponse,
                GetAvailableVipIdListRequest, GetAvailableVipIdListResponse, GetPackageProductListRequest,
                GetPackageProductListResponse, PurchasePackageProductRequest, PurchasePackageProductResponse>;
void AddPackageMessages(MessageTable& table);

}
