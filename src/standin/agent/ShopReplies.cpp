#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>
#include <map>
#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// How often each was bought since then: all begins anew, such as each day.
using Counts = std::map<std::pair<std::int32_t, std::int64_t>, std::int32_t>;

struct Purchases {
    Counts packages, trades;
    std::map<std::int32_t, std::int32_t> medalTrades;
    std::map<std::int32_t, std::int64_t> reshuffled; // the game days on which trading groups got new goods
    std::int64_t lastLook = 0;                       // the last game day on which daily goods were seen
    FIELDS(packages, trades, medalTrades, reshuffled, lastLook)
};

/// What came before no longer counts.
std::int32_t& CountSince(Counts& counts, std::int32_t id, std::int64_t since) {
    std::erase_if(counts, [=](const auto& one) { return one.first.first == id && one.first.second != since; });
    return counts[{id, since}];
}

/// Shops name the days when something is sold in these columns.
bool IsSold(const DesignRow& row, std::int64_t now) {
    return row.Time("start_date") <= now && now <= row.Time("end_date");
}

constexpr int DAILY = 1; // the category of groups that can get new goods

std::int32_t Number(const DesignRow& row, const char* column) {
    return static_cast<std::int32_t>(row[column]);
}

std::vector<Item> ItemsOf(const char* table, std::int64_t package) {
    std::vector<Item> items;
    for (const DesignRow& row : DesignTable("ShopGroup", table))
        if (row["shop_package_id"] == package)
            items.push_back(ItemIn(row, "item_type", "item_id", "item_num"));
    return items;
}

/// Some goods cost less from Friday to Sunday.
std::uint8_t SaleOf(const DesignRow& product, std::int64_t now) {
    constexpr std::int64_t FRIDAY = 4;
    const std::int64_t today = GameDay(now);
    return today - RankingEvent::MondayOf(today) < FRIDAY ? 0 : std::uint8_t(product["sale_type"]);
}

std::int32_t PriceOf(const DesignRow& product, std::int64_t now) {
    return Number(product, SaleOf(product, now) == 0 ? "price" : "discount_price");
}

/// The player may have read the price before a sale ended.
std::int32_t PriceToPay(const DesignRow& product, std::int64_t now) {
    return std::min(PriceOf(product, now), PriceOf(product, now - HOUR));
}

/// Bags are put to use at once, as the client expects; all else comes as a present.
void SendAll(Player& player, const std::vector<Item>& items, std::int32_t times) {
    for (Item item : items) {
        item.itemCount *= times;
        if (item.categoryId == ItemCategory::GENERAL)
            Give(player, item);
        else
            player.Get<Presents>().Add(item, Presents::Reason::Shop);
    }
}

constexpr std::int32_t NO_LIMIT = -1;

std::int32_t& BoughtOf(Player& player, const DesignRow& package) {
    return CountSince(player.Get<Purchases>().packages, Number(package, "shop_package_id"), package.Time("start_date"));
}

bool IsForLevel(Player& player, const DesignRow& package) {
    const std::int32_t level = Missions::Of(player).Level();
    return package["purchasable_user_level_min"] <= level && level <= package["purchasable_user_level_max"];
}

/// How often somebody may still buy it.
std::int32_t LeftOf(Player& player, const DesignRow& package) {
    const std::int32_t most = Number(package, "purchasable_count");
    return most < 0 ? NO_LIMIT : std::max(most - BoughtOf(player, package), 0);
}

PurchasePackageProductResponse BuyPackage(Player& player, const PurchasePackageProductRequest& request) {
    const DesignRow package = FindDesign("ShopGroup", "shop_package", "shop_package_id", request.shopPackageId);
    constexpr std::int32_t MOST_AT_ONCE = 999;
    const std::int32_t left = LeftOf(player, package);
    if (!IsSold(package, player.Now()) || !IsForLevel(player, package) || request.purchaseCount < 1 ||
        request.purchaseCount > MOST_AT_ONCE || (left != NO_LIMIT && request.purchaseCount > left))
        throw Refusal{StatusCode::ERROR_CANNOT_PURCHASE_PACKAGE_PRODUCT};
    PurchasePackageProductResponse reply;
    const std::int32_t price = PriceToPay(package, player.Now()) * request.purchaseCount;
    reply.afterTotalStone = static_cast<std::int32_t>(Pay(player, {ItemCategory::STONE, 0, price}));
    BoughtOf(player, package) += request.purchaseCount;
    SendAll(player, ItemsOf("shop_package_item", request.shopPackageId), request.purchaseCount);
    SendAll(player, ItemsOf("shop_package_bonus", request.shopPackageId), request.purchaseCount);
    return reply;
}

GetPackageProductListResponse ListPackages(Player& player, const GetPackageProductListRequest&) {
    GetPackageProductListResponse reply;
    reply.currentPage = reply.totalPage = 1;
    for (const DesignRow& package : DesignTable("ShopGroup", "shop_package")) {
        if (!IsSold(package, player.Now()) || !IsForLevel(player, package))
            continue;
        const std::int32_t id = Number(package, "shop_package_id");
        reply.packages.push_back({.shopPackageId = id,
                                  .saleType = SaleOf(package, player.Now()),
                                  .purchasableCount = Number(package, "purchasable_count"),
                                  .remainingCount = LeftOf(player, package),
                                  .price = Number(package, "price"),
                                  .discountPrice = Number(package, "discount_price"),
                                  .startDate = package.Time("start_date"),
                                  .endDate = package.Time("end_date"),
                                  .packageItems = ItemsOf("shop_package_item", id),
                                  .bonusItems = ItemsOf("shop_package_bonus", id)});
    }
    return reply;
}

bool IsReshuffled(Player& player, std::int32_t group) {
    const auto& days = player.Get<Purchases>().reshuffled;
    const auto day = days.find(group);
    return day != days.end() && day->second == GameDay(player.Now());
}

/// A group has one shelf of its goods on display. In daily ones the next shelf takes its place on the next day, or at
/// once for who pays.
std::vector<DesignRow> GoodsOnDisplay(Player& player, const DesignRow& group) {
    const auto shelfOf = [size = std::max<std::int64_t>(group["display_count"], 1)](const DesignRow& product) {
        return (product["display_order"] - 1) / size;
    };
    std::vector<DesignRow> goods = DesignTable("ShopGroup", "trading_item");
    std::erase_if(goods, [id = group["trading_group_id"]](const DesignRow& product) {
        return product["trading_group_id"] != id;
    });
    std::int64_t shown = 0;
    if (group["group_category"] == DAILY && !goods.empty())
        shown = (GameDay(player.Now()) + IsReshuffled(player, Number(group, "trading_group_id"))) %
                (std::ranges::max(goods | std::views::transform(shelfOf)) + 1);
    std::erase_if(goods, [&](const DesignRow& product) { return shelfOf(product) != shown; });
    return goods;
}

/// Some groups have new goods every day, others only when they open again.
std::int32_t& TradedOf(Player& player, const DesignRow& group, const DesignRow& product) {
    const std::int64_t since = group["group_category"] == DAILY ? GameDay(player.Now()) : group.Time("start_date");
    return CountSince(player.Get<Purchases>().trades, Number(product, "trading_item_id"), since);
}

/// Nobody needs a phrase or a title twice.
std::int64_t LeftOf(Player& player, const DesignRow& group, const DesignRow& product) {
    const std::pair item{ItemCategory::Type(product["item_type"]), Number(product, "item_id")};
    const bool isSingle = item.first == ItemCategory::ASSIST_PHRASE || item.first == ItemCategory::HONOR;
    return isSingle && player.Get<Items>().counts.contains(item)
               ? 0
               : product["tradable_count"] - TradedOf(player, group, product);
}

TradeItemResponse Trade(Player& player, const TradeItemRequest& request) {
    const DesignRow product = FindDesign("ShopGroup", "trading_item", "trading_item_id", request.tradingItemId);
    const DesignRow group = FindDesign("ShopGroup", "trading_group", "trading_group_id", product["trading_group_id"]);
    if (!IsSold(group, player.Now()))
        throw Refusal{StatusCode::ERROR_ALREADY_CLOSED_TRADING_GROUP};
    const auto isIt = [id = request.tradingItemId](const DesignRow& shown) { return shown["trading_item_id"] == id; };
    if (request.tradingCount < 1 || request.tradingCount > LeftOf(player, group, product) ||
        std::ranges::none_of(GoodsOnDisplay(player, group), isIt))
        throw Refusal{StatusCode::ERROR_CANNOT_TRADE_TRADING_ITEM};
    TradeItemResponse reply;
    reply.tradedItemType = Number(group, "requisite_item_type");
    reply.tradedItemId = Number(product, "requisite_item_id");
    reply.tradedItemNum = std::int64_t(PriceToPay(product, player.Now())) * request.tradingCount;
    reply.afterItemNum =
        Pay(player, {std::int16_t(reply.tradedItemType), reply.tradedItemId, std::int32_t(reply.tradedItemNum)});
    TradedOf(player, group, product) += request.tradingCount;
    Item item = ItemIn(product, "item_type", "item_id", "item_num");
    item.itemCount *= request.tradingCount;
    player.Get<Presents>().Add(item, Presents::Reason::Shop);
    Missions::Of(player).Count(MissionCondition::Trades, 1, -1);
    return reply;
}

GetTradingGroupListResponse ListGroups(Player& player, const GetTradingGroupListRequest&) {
    GetTradingGroupListResponse reply;
    for (const DesignRow& group : DesignTable("ShopGroup", "trading_group"))
        if (IsSold(group, player.Now()))
            reply.tradingGroups.push_back({.tradingGroupId = Number(group, "trading_group_id"),
                                           .groupCategory = std::uint8_t(group["group_category"]),
                                           .requisiteItemType = Number(group, "requisite_item_type"),
                                           .displayCount = Number(group, "display_count"),
                                           .reshufflePrice = Number(group, "reshuffle_price"),
                                           .reshufflePrice2 = Number(group, "reshuffle_price2"),
                                           .startDate = group.Time("start_date"),
                                           .endDate = group.Time("end_date")});
    return reply;
}

ReshuffleTradingItemListResponse Reshuffle(Player& player, const ReshuffleTradingItemListRequest& request) {
    const std::int32_t id = request.tradingGroupId;
    const DesignRow group = FindDesign("ShopGroup", "trading_group", "trading_group_id", id);
    if (!IsSold(group, player.Now()))
        throw Refusal{StatusCode::ERROR_ALREADY_CLOSED_TRADING_GROUP};
    if (group["group_category"] != DAILY || IsReshuffled(player, id))
        throw Refusal{StatusCode::ERROR_CANNOT_RESHUFFLE_TRADING_GROUP};
    ReshuffleTradingItemListResponse reply;
    reply.afterStoneNum = player.Get<Items>().StoneCount();
    if (player.Get<Purchases>().lastLook != GameDay(player.Now())) // the next day has brought others for nothing
        return reply;
    reply.afterStoneNum = std::int32_t(Pay(player, {ItemCategory::STONE, 0, Number(group, "reshuffle_price")}));
    player.Get<Purchases>().reshuffled[id] = GameDay(player.Now());
    return reply;
}

GetTradingItemListResponse ListTrades(Player& player, const GetTradingItemListRequest& request) {
    GetTradingItemListResponse reply;
    reply.reshuffleDailyCount = IsReshuffled(player, request.tradingGroupId);
    const DesignRow group = FindDesign("ShopGroup", "trading_group", "trading_group_id", request.tradingGroupId);
    if (!IsSold(group, player.Now()))
        throw Refusal{StatusCode::ERROR_ALREADY_CLOSED_TRADING_GROUP};
    if (group["group_category"] == DAILY)
        player.Get<Purchases>().lastLook = GameDay(player.Now());
    const std::vector<DesignRow> goods = GoodsOnDisplay(player, group);
    reply.currentPage = std::max(request.page, 1);
    reply.pageSize = std::int32_t(PAGE_SIZE);
    reply.totalPage = std::int32_t((goods.size() + PAGE_SIZE - 1) / PAGE_SIZE);
    const std::int64_t before = std::int64_t(reply.currentPage - 1) * reply.pageSize;
    for (const DesignRow& product : goods | std::views::drop(before) | std::views::take(reply.pageSize)) {
        const Item item = ItemIn(product, "item_type", "item_id", "item_num");
        reply.tradingItems.push_back({.tradingItemId = Number(product, "trading_item_id"),
                                      .tradingGroupId = request.tradingGroupId,
                                      .saleType = SaleOf(product, player.Now()),
                                      .tradableCount = Number(product, "tradable_count"),
                                      .remainingCount = std::int32_t(LeftOf(player, group, product)),
                                      .requisiteItemId = Number(product, "requisite_item_id"),
                                      .price = Number(product, "price"),
                                      .discountPrice = Number(product, "discount_price"),
                                      .itemType = item.categoryId,
                                      .itemId = item.itemId,
                                      .itemNum = item.itemCount});
    }
    return reply;
}

/// When something in the table began last.
std::int64_t NewestIn(const std::string& group, std::string_view table, std::string_view column, std::int64_t now) {
    std::int64_t newest = 0;
    for (const DesignRow& row : DesignTable(group, table))
        if (const std::int64_t begin = row.Time(column); begin <= now)
            newest = std::max(newest, begin);
    return newest;
}

/// Menus point out what is new until the player has seen it.
GetLatestAttentionVersionResponse TellNews(Player& player, const GetLatestAttentionVersionRequest&) {
    const std::int64_t now = player.Now();
    GetLatestAttentionVersionResponse reply;
    reply.gashaVersion = NewestIn("GashaGroup", "gasha_pack", "begin_date", now);
    reply.tradingVersion = NewestIn("ShopGroup", "trading_group", "start_date", now);
    reply.shopPackageVersion = NewestIn("ShopGroup", "shop_package", "start_date", now);
    reply.isTradingUnreshuffled = player.Get<Purchases>().lastLook != GameDay(now);
    return reply;
}

/// The tables only tell how the articles are shown: each is some material, for a few medals.
std::vector<MedalShopItemInfo> MedalShop(Player& player) {
    std::vector<MedalShopItemInfo> articles;
    for (const DesignRow& article : DesignTable("ShopGroup", "medal_shop_master")) {
        const std::int32_t id = Number(article, "medal_shop_item_id");
        articles.push_back({.medalShopItemId = id,
                            .medalGroupId = id,
                            .itemType = ItemCategory::GENERIC_MATERIAL,
                            .itemId = id,
                            .itemNum = 10,
                            .medalId = Number(article, "medal_item_id"),
                            .needMedals = 5,
                            .undiscountedPrice = 5,
                            .tradableCount = 20,
                            .tradedCount = player.Get<Purchases>().medalTrades[id]});
    }
    return articles;
}

TradeMedalItemResponse TradeMedals(Player& player, const TradeMedalItemRequest& request) {
    const std::vector<MedalShopItemInfo> articles = MedalShop(player);
    const auto article = std::ranges::find(articles, request.medalShopItemId, &MedalShopItemInfo::medalShopItemId);
    if (article == articles.end() || request.tradeCount < 1 ||
        article->tradedCount + request.tradeCount > article->tradableCount)
        throw Refusal{StatusCode::ERROR_MEDAL_SHOP_ITEM_CANNOT_MORE_TRADE};
    const auto left =
        std::int32_t(Pay(player, {ItemCategory::EXCHANGE, article->medalId, article->needMedals * request.tradeCount}));
    player.Get<Purchases>().medalTrades[article->medalShopItemId] += request.tradeCount;
    TradeMedalItemResponse reply;
    reply.medalItemInsVar = {.itemType = ItemCategory::EXCHANGE, .itemId = article->medalId, .itemNum = left};
    reply.tradeItem = Give(player, {article->itemType, article->itemId, article->itemNum * request.tradeCount});
    return reply;
}

}

/// What is bought comes as a present where the reply doesn't tell of it.
void AddShopReplies(Replies& replies) {
    replies.On([](Player& player, const GetMedalShopItemListRequest& request) {
        return PageOf(MedalShop(player), request.page, &GetMedalShopItemListResponse::medalShopItemList);
    });
    replies.On(TradeMedals);
    replies.On(BuyPackage);
    replies.On(ListPackages);
    replies.On(Trade);
    replies.On(ListGroups);
    replies.On(ListTrades);
    replies.On(Reshuffle);
    replies.On(TellNews);
}

}
