#include "engine/core/Routine.hpp"
#include "protocol/api/AllMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/StoneShop.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <map>
#include <regex>
#include <set>

using namespace Quillet::Runtime;
using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// Days follow each other, and with them what lies on the shelves.
/// They alternate from day to day, and for who pays.
TEST(Shops, PutOutFreshGoodsOnceADay) {
    constexpr std::chrono::hours DAY{24};
    constexpr std::int32_t BELLS = 0, ALMANACS = 4, FRESH_LETTERS = 11, SOLD_OUT = 10;
    DirectClient client;
    const std::int64_t now = client.world.Now(), today = GameDay(now);
    client.world.clockAhead = std::chrono::milliseconds( // noon: no sale has just ended
        BeginOfDay(today + today % 2) + 12 * HOUR - now);
    Items& items = client.player.Get<Items>();
    items.stones.freeStone = 25;
    items.counts[{ItemCategory::EXCHANGE, 1}] = 100;
    std::int64_t nonce = 0;
    const auto trade = [&](std::int32_t ware, std::int32_t count) {
        return client.Ask<TradeItemResponse>(
            TradeItemRequest{.tradingItemId = ware, .tradingCount = count, .nonce = ++nonce});
    };
    const auto refresh = [&] {
        return client.Ask<ReshuffleTradingItemListResponse>(
            ReshuffleTradingItemListRequest{.tradingGroupId = BELLS, .nonce = ++nonce});
    };
    const auto wares = [&] {
        std::map<std::int32_t, TradingItemSummary> byId;
        const GetTradingItemListRequest request{.page = 1, .tradingGroupId = BELLS};
        for (const TradingItemSummary& ware : client.Ask<GetTradingItemListResponse>(request).tradingItems)
            byId[ware.tradingItemId] = ware;
        return byId;
    };

    const auto first = wares();
    EXPECT_EQ(first.size(), 10U);
    const TradingItemSummary& almanacs = first.at(ALMANACS);
    EXPECT_EQ(trade(ALMANACS, 2).afterItemNum,
              100 - 2 * (almanacs.saleType == 0 ? almanacs.price : almanacs.discountPrice));
    EXPECT_EQ(wares().at(ALMANACS).remainingCount, first.at(ALMANACS).remainingCount - 2);
    EXPECT_NE(trade(SOLD_OUT, 1).resultStatus, 0);
    EXPECT_NE(trade(FRESH_LETTERS, 1).resultStatus, 0) << "they aren't there yet";

    EXPECT_EQ(refresh().afterStoneNum, 15);
    EXPECT_NE(refresh().resultStatus, 0);
    EXPECT_TRUE(wares().contains(FRESH_LETTERS));
    EXPECT_FALSE(wares().contains(ALMANACS));
    EXPECT_EQ(trade(FRESH_LETTERS, 1).resultStatus, 0);

    client.world.clockAhead += DAY;
    EXPECT_EQ(refresh().afterStoneNum, 15) << "what is there now has come for nothing, and nobody has seen it yet";
    EXPECT_TRUE(wares().contains(FRESH_LETTERS));
    client.world.clockAhead += DAY;
    EXPECT_EQ(wares().at(ALMANACS).remainingCount, first.at(ALMANACS).remainingCount);
    EXPECT_EQ(refresh().afterStoneNum, 5);
}

TEST(Shops, SayWhatIsNewUntilItWasSeen) {
    DirectClient client;
    const auto news = [&] { return client.Ask<GetLatestAttentionVersionResponse>(GetLatestAttentionVersionRequest{}); };
    const auto first = news();
    for (const std::int64_t version : {first.gashaVersion, first.tradingVersion, first.shopPackageVersion}) {
        EXPECT_GT(version, client.world.Now() - 32 * DAY);
        EXPECT_LE(version, client.world.Now());
    }
    EXPECT_TRUE(first.isTradingUnreshuffled);
    client.Ask<GetTradingItemListResponse>(GetTradingItemListRequest{.page = 1, .tradingGroupId = 0});
    EXPECT_FALSE(news().isTradingUnreshuffled);
    client.world.clockAhead += std::chrono::hours(24);
    EXPECT_TRUE(news().isTradingUnreshuffled);
}

TEST(Shops, AskTheHigherPriceOnMostDays) {
    using namespace std::chrono;
    DirectClient client;
    const auto today = floor<days>(system_clock::now() - hours(6));          // when game days begin
    client.world.clockAhead = days(1) - days(weekday(today).iso_encoding()); // Monday of the week that tables are for
    int sales = 0;
    for (int day = 0; day < 7; day++) {
        const auto packages = client.Ask<GetPackageProductListResponse>(GetPackageProductListRequest{}).packages;
        sales += std::ranges::any_of(packages, [](const auto& package) { return package.saleType != 0; });
        client.world.clockAhead += std::chrono::hours(24);
    }
    EXPECT_EQ(sales, 3);
}

/// One shelf a day, and as many pages as it takes.
TEST(Shops, ShowAllGoodsOneAfterTheOther) {
    constexpr std::int32_t BELLS = 0, GOODS = 300, SHELF = 120, SHELVES = 3;
    Content tables(CONTENT_FOLDER);
    tables.Add("master/ShopGroup/trading_item.json",
               R"([{"rows": 300, "trading_item_id": [1, 1], "display_order": [1, 1], "item_type": 20, "item_id": 1}])");
    const std::string groups = "master/ShopGroup/trading_group.json";
    tables.Add(groups, std::regex_replace(tables.Read(groups), std::regex(R"("display_count": 10)"),
                                          R"("display_count": 120)"));
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    DirectClient client;
    std::set<std::int32_t> seen;
    for (int day = 0; day < SHELVES; day++) {
        const std::size_t before = seen.size();
        std::int32_t pages = 1;
        for (std::int32_t page = 1; page <= pages; page++) {
            const auto reply = client.Ask<GetTradingItemListResponse>(
                GetTradingItemListRequest{.page = page, .tradingGroupId = BELLS});
            pages = reply.totalPage;
            for (const TradingItemSummary& ware : reply.tradingItems)
                seen.insert(ware.tradingItemId);
        }
        EXPECT_GT(seen.size(), before);
        EXPECT_LE(seen.size() - before, std::size_t(SHELF));
        client.world.clockAhead += std::chrono::hours(24);
    }
    EXPECT_EQ(seen.size(), std::size_t(GOODS));
}

/// As for the client, what a row doesn't say is 0.
TEST(Shops, OpenWithoutAColumnThatNoneOfTheirGoodsNeeds) {
    Content tables(CONTENT_FOLDER);
    const std::string path = "master/ShopGroup/trading_item.json";
    tables.Add(path, std::regex_replace(tables.Read(path), std::regex(R"("discount_price": \d+, )"), ""));
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    const auto reply =
        DirectClient().Ask<GetTradingItemListResponse>(GetTradingItemListRequest{.page = 1, .tradingGroupId = 0});
    ASSERT_FALSE(reply.tradingItems.empty());
    EXPECT_EQ(reply.tradingItems.front().discountPrice, 0);
}

/// The publisher sells another one since.
TEST(Passes, LastTillTheirEndWhateverIsSoldByThen) {
    constexpr std::int32_t PASS = 201;
    DirectClient client;
    StoneShop::Buy(client.player, PASS);
    const auto held = [&] {
        return client.Ask<GetAvailableVipIdListResponse>(GetAvailableVipIdListRequest()).vipIdList;
    };
    ASSERT_EQ(held(), std::vector(1, PASS));
    Content tables(CONTENT_FOLDER);
    for (const std::string table : {"vip_master", "vip_reward"})
        tables.Add("master/ItemGroup/" + table + ".json", "[]");
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    client.world.clockAhead += std::chrono::days(2);
    EXPECT_EQ(held(), std::vector(1, PASS));
    EXPECT_EQ(client.Ask<GetVipRewardInfoResponse>(GetVipRewardInfoRequest{.vipId = PASS}).vipMaxCount, 30);
    const auto given = client.Ask<GiveVipRewardResponse>(GiveVipRewardRequest{.vipId = PASS}).vipRewardItemList;
    ASSERT_EQ(given.size(), 1U);
    EXPECT_EQ(given[0].item.itemCount, 10);
    client.world.clockAhead += std::chrono::days(30);
    EXPECT_TRUE(held().empty());
}

/// From Monday to Friday, and from Friday to Monday.
TEST(Draws, OfferOneEventAfterTheOther) {
    constexpr std::int32_t WEEKDAYS = 41, WEEKEND = 51;
    DirectClient client;
    client.player.Get<Items>().stones.freeStone = 60;
    const auto draw = [&client](std::int32_t pack) {
        return client.Ask<ExecuteGashaResponse>(ExecuteGashaRequest{.gashaId = pack, .nonce = pack}).resultStatus;
    };
    EXPECT_NE(draw(WEEKDAYS) == 0, draw(WEEKEND) == 0);
}

}
