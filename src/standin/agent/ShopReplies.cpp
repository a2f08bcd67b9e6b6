#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rewards.hpp"

#include <map>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

struct Purchases {
    std::map<std::int32_t, std::int32_t> packages, trades, medalTrades; // how often each was bought
    std::map<std::int32_t, std::int64_t> reshuffled; // the game days on which trading groups got new goods
    FIELDS(packages, trades, medalTrades, reshuffled)
};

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

std::int32_t PriceOf(const DesignRow& product) {
    return Number(product, product["sale_type"] == 0 ? "price" : "discount_price");
}

void SendAll(Player& player, const std::vector<Item>& items, std::int32_t times) {
    for (Item item : items) {
        item.itemCount *= times;
        player.Get<Presents>().Add(item);
    }
}

PurchasePackageProductResponse BuyPackage(Player& player, const PurchasePackageProductRequest& request) {
    const DesignRow package = FindDesign("ShopGroup", "shop_package", "shop_package_id", request.shopPackageId);
    std::int32_t& bought = player.Get<Purchases>().packages[request.shopPackageId];
    if (request.purchaseCount < 1 || bought + request.purchaseCount > package["purchasable_count"])
        throw Refusal{StatusCode::ERROR_CANNOT_PURCHASE_PACKAGE_PRODUCT};
    PurchasePackageProductResponse reply;
    const std::int32_t price = PriceOf(package) * request.purchaseCount;
    reply.afterTotalStone = static_cast<std::int32_t>(Pay(player, {std::int16_t(ItemCategory::Stone), 0, price}));
    bought += request.purchaseCount;
    SendAll(player, ItemsOf("shop_package_item", request.shopPackageId), request.purchaseCount);
    SendAll(player, ItemsOf("shop_package_bonus", request.shopPackageId), request.purchaseCount);
    return reply;
}

GetPackageProductListResponse ListPackages(Player& player, const GetPackageProductListRequest&) {
    GetPackageProductListResponse reply;
    reply.currentPage = reply.totalPage = 1;
    for (const DesignRow& package : DesignTable("ShopGroup", "shop_package")) {
        const std::int32_t id = Number(package, "shop_package_id"), most = Number(package, "purchasable_count");
        reply.packages.push_back({.shopPackageId = id,
                                  .saleType = std::uint8_t(package["sale_type"]),
                                  .purchasableCount = most,
                                  .remainingCount = most - player.Get<Purchases>().packages[id],
                                  .price = Number(package, "price"),
                                  .discountPrice = Number(package, "discount_price"),
                                  .packageItems = ItemsOf("shop_package_item", id),
                                  .bonusItems = ItemsOf("shop_package_bonus", id)});
    }
    return reply;
}

TradeItemResponse Trade(Player& player, const TradeItemRequest& request) {
    const DesignRow product = FindDesign("ShopGroup", "trading_item", "trading_item_id", request.tradingItemId);
    const DesignRow group = FindDesign("ShopGroup", "trading_group", "trading_group_id", product["trading_group_id"]);
    std::int32_t& traded = player.Get<Purchases>().trades[request.tradingItemId];
    if (request.tradingCount < 1 || traded + request.tradingCount > product["tradable_count"])
        throw Refusal{StatusCode::ERROR_CANNOT_TRADE_TRADING_ITEM};
    TradeItemResponse reply;
    reply.tradedItemType = Number(group, "requisite_item_type");
    reply.tradedItemId = Number(product, "requisite_item_id");
    reply.tradedItemNum = std::int64_t(PriceOf(product)) * request.tradingCount;
    reply.afterItemNum =
        Pay(player, {std::int16_t(reply.tradedItemType), reply.tradedItemId, std::int32_t(reply.tradedItemNum)});
    traded += request.tradingCount;
    SendAll(player, {ItemIn(product, "item_type", "item_id", "item_num")}, request.tradingCount);
    Missions::Of(player).Count(MissionCondition::Trades, 1, -1);
    return reply;
}

GetTradingGroupListResponse ListGroups(Player&, const GetTradingGroupListRequest&) {
    constexpr std::int64_t FAR_AWAY = 4'102'444'800'000; // 2100
    GetTradingGroupListResponse reply;
    for (const DesignRow& group : DesignTable("ShopGroup", "trading_group"))
        reply.tradingGroups.push_back({.tradingGroupId = Number(group, "trading_group_id"),
                                       .groupCategory = std::uint8_t(group["group_category"]),
                                       .requisiteItemType = Number(group, "requisite_item_type"),
                                       .displayCount = Number(group, "display_count"),
                                       .reshufflePrice = Number(group, "reshuffle_price"),
                                       .reshufflePrice2 = Number(group, "reshuffle_price2"),
                                       .endDate = FAR_AWAY});
    return reply;
}

bool IsReshuffled(Player& player, std::int32_t group) {
    const auto& days = player.Get<Purchases>().reshuffled;
    const auto day = days.find(group);
    return day != days.end() && day->second == GameDay(player.Now());
}

/// The new goods are the old ones, of which nothing has been traded yet.
ReshuffleTradingItemListResponse Reshuffle(Player& player, const ReshuffleTradingItemListRequest& request) {
    constexpr int DAILY = 1;
    const std::int32_t id = request.tradingGroupId;
    const DesignRow group = FindDesign("ShopGroup", "trading_group", "trading_group_id", id);
    if (group["group_category"] != DAILY || IsReshuffled(player, id))
        throw Refusal{StatusCode::ERROR_CANNOT_RESHUFFLE_TRADING_GROUP};
    ReshuffleTradingItemListResponse reply;
    reply.afterStoneNum =
        std::int32_t(Pay(player, {std::int16_t(ItemCategory::Stone), 0, Number(group, "reshuffle_price")}));
    Purchases& purchases = player.Get<Purchases>();
    purchases.reshuffled[id] = GameDay(player.Now());
    for (const DesignRow& product : DesignTable("ShopGroup", "trading_item"))
        if (product["trading_group_id"] == id)
            purchases.trades.erase(Number(product, "trading_item_id"));
    return reply;
}

GetTradingItemListResponse ListTrades(Player& player, const GetTradingItemListRequest& request) {
    GetTradingItemListResponse reply;
    reply.currentPage = reply.totalPage = 1;
    reply.reshuffleDailyCount = IsReshuffled(player, request.tradingGroupId);
    for (const DesignRow& product : DesignTable("ShopGroup", "trading_item")) {
        if (product["trading_group_id"] != request.tradingGroupId)
            continue;
        const Item item = ItemIn(product, "item_type", "item_id", "item_num");
        const std::int32_t id = Number(product, "trading_item_id"), most = Number(product, "tradable_count");
        reply.tradingItems.push_back({.tradingItemId = id,
                                      .tradingGroupId = request.tradingGroupId,
                                      .saleType = std::uint8_t(product["sale_type"]),
                                      .tradableCount = most,
                                      .remainingCount = most - player.Get<Purchases>().trades[id],
                                      .requisiteItemId = Number(product, "requisite_item_id"),
                                      .price = Number(product, "price"),
                                      .discountPrice = Number(product, "discount_price"),
                                      .itemType = item.categoryId,
                                      .itemId = item.itemId,
                                      .itemNum = item.itemCount});
    }
    return reply;
}

/// The tables only tell how the articles are shown: each is some material, for a few medals.
std::vector<MedalShopItemInfo> MedalShop(Player& player) {
    std::vector<MedalShopItemInfo> articles;
    for (const DesignRow& article : DesignTable("ShopGroup", "medal_shop_master")) {
        const std::int32_t id = Number(article, "medal_shop_item_id");
        articles.push_back({.medalShopItemId = id,
                            .medalGroupId = id,
                            .itemType = std::int16_t(ItemCategory::GenericMaterial),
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
    constexpr auto MEDAL = std::int16_t(ItemCategory::Exchange);
    const auto left = std::int32_t(Pay(player, {MEDAL, article->medalId, article->needMedals * request.tradeCount}));
    player.Get<Purchases>().medalTrades[article->medalShopItemId] += request.tradeCount;
    TradeMedalItemResponse reply;
    reply.medalItemInsVar = {.itemType = MEDAL, .itemId = article->medalId, .itemNum = left};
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
}

}
