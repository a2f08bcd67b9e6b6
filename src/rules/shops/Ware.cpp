#include "rules/shops/Ware.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/ShopGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>
#include <limits>

using master::ItemCategory;
using namespace Zephyk::Api;

namespace {

template <class Offer>
std::int32_t PriceOf(const Offer& offer) {
    return offer.saleType != 0 ? offer.discountPrice : offer.price;
}

Ware PackageWare(const PackageProduct& package) {
    const std::int32_t id = package.shopPackageId;
    const auto row = ExpectRow<shop_package>(id, "there is no package {0}");
    const FormatValue count = package.packageItems.empty() ? 1 : package.packageItems.front().itemCount;
    return {.id = id,
            .name = Localized(Format("SIN_{0:D4}", {id}), {count}),
            .details = Localized(Format("SIS_{0:D4}", {id}), {count}),
            .picture = row->icon,
            .contents = package.packageItems,
            .extras = package.bonusItems,
            .price = {ItemCategory::STONE, 0, PriceOf(package)},
            .remaining = package.remainingCount,
            .isOnSale = package.saleType != 0,
            .startDate = TimeFunction::FromUnixTime(package.startDate),
            .endDate = TimeFunction::FromUnixTime(package.endDate)};
}

}

std::vector<Ware> Ware::Of(const std::vector<PackageProduct>& packages) {
    std::vector<Ware> wares;
    for (const PackageProduct& package : packages)
        Guard("package", [&] { wares.push_back(PackageWare(package)); });
    return wares;
}

std::string Ware::DetailsOf(std::int32_t itemType, std::int32_t itemId) {
    return itemType == ItemCategory::GENERAL ? Localized("ITT_190001") // which nobody describes elsewhere
                                             : ItemParameter::GetItemInfo(itemType, itemId);
}

Ware Ware::Of(const TradingGroupSummary& group, const TradingItemSummary& item) {
    const bool isPassing = group.groupCategory > 1; // the others stand there for good
    Ware ware{.shop = Shop::Exchange,
              .id = item.tradingItemId,
              .contents = {{std::int16_t(item.itemType), item.itemId, item.itemNum}},
              .price = {std::int16_t(group.requisiteItemType), item.requisiteItemId, PriceOf(item)},
              .remaining = item.remainingCount,
              .isOnSale = item.saleType != 0,
              .startDate = TimeFunction::FromUnixTime(group.startDate),
              .endDate = TimeFunction::FromUnixTime(isPassing ? group.endDate : 0)};
    Guard("name of an item to exchange", [&] {
        ware.name = ItemParameter::GetItemName(item.itemType, item.itemId);
        if (item.itemType != ItemCategory::EQUIPMENT) // which shows what it can do
            ware.details = DetailsOf(item.itemType, item.itemId);
    });
    return ware;
}

std::int64_t Ware::Purse() const {
    return ItemParameter::GetItemNum(price.categoryId, price.itemId);
}

bool Ware::IsToBeHad() const {
    if (shop == Shop::Exchange) // where the server counts whatever it gives
        return remaining > 0;
    if (remaining == 0 || contents.empty())
        return remaining != 0;
    const auto& [type, item, count] = contents.front();
    const std::int64_t limit = ItemParameter::GetItemCountLimit(type, item);
    return limit >= ItemParameter::GetItemNum(type, item) + count;
}

std::int32_t Ware::MostAtOnce() const {
    const std::int64_t most = shop == Shop::Packages ? 99 : std::numeric_limits<std::int32_t>::max();
    const std::int64_t left = IsLimited() ? remaining : price.itemCount > 0 ? most : 1;
    const std::int64_t payable = price.itemCount > 0 ? Purse() / price.itemCount : most;
    return std::int32_t(std::clamp<std::int64_t>(std::min(payable, left), 1, most));
}

std::optional<std::int64_t> Ware::Owned() const {
    if (contents.size() != 1)
        return {};
    return ItemParameter::GetItemNum(contents[0].categoryId, contents[0].itemId);
}

std::int64_t Ware::BagRoom() const {
    std::int64_t room = 0;
    if (shop == Shop::Exchange)
        return room; // what is traded waits among the presents
    for (const std::vector<Item>* const items : {&contents, &extras})
        if (const auto bag = std::ranges::find(*items, ItemCategory::GENERAL, &Item::categoryId); bag != items->end())
            room += bag->itemCount;
    return room;
}

std::optional<TimeSpan> Ware::TimeLeft() const {
    const DateTime now = TimeFunction::NowDateTime();
    if (now < startDate || endDate <= now)
        return {};
    return endDate - now;
}

const Ware::Words& Ware::ShopWords() const {
    static constexpr Words PACKAGES{"SHO_0200", "SHO_0204", "SHO_0400", "SHO_0405"},
        EXCHANGE{"CMN_0149", "CLH_0200", "CLH_0301", "CLH_0302"};
    return shop == Shop::Exchange ? EXCHANGE : PACKAGES;
}

std::string Ware::PriceName() const {
    return ItemParameter::GetItemName(price.categoryId, price.itemId);
}

std::string Ware::QuestionFor(std::int32_t count) const {
    const bool isOneThing = contents.size() == 1;
    const std::string what = isOneThing ? ItemParameter::GetItemName(contents[0].categoryId, contents[0].itemId) : name;
    return Localized(ShopWords().sure,
                     {PriceName(), FormatNumber(std::int64_t(price.itemCount) * count, "N0"), what,
                      FormatNumber(std::int64_t(isOneThing ? contents[0].itemCount : 1) * count, "N0")});
}
