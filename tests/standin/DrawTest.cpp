#include "engine/core/Routine.hpp"
#include "protocol/api/AllMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Items.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <cmath>
#include <numeric>

using namespace Quillet::Runtime;
using namespace StandIn;
using namespace Zephyk::Api;

namespace {

struct Drawing : DirectClient {
    Drawing() { player.Get<Items>().stones.freeStone = 2'000'000; }
    ExecuteGashaResponse Draw(std::int32_t pack, std::int64_t nonce) {
        return Ask<ExecuteGashaResponse>(ExecuteGashaRequest{.gashaId = pack, .nonce = nonce});
    }
};

/// The client tells the player these same rows. Each character must come as often as its weight says, within what
/// chance allows once in a million runs.
TEST(Draws, ComeAsOftenAsThePlayerIsTold) {
    constexpr std::int32_t TEN = 2;
    constexpr int TIMES = 3000;
    Drawing drawing;
    std::vector<DesignRow> tables; // the ordinary letters, then the featured one
    for (const DesignRow& table : DesignTable("GashaGroup", "gasha_table"))
        if (table["gasha_pack_id"] == TEN)
            tables.push_back(table);
    std::vector<std::map<std::int64_t, int>> drawn(tables.size());
    for (int i = 1; i <= TIMES; i++) {
        const ExecuteGashaResponse reply = drawing.Draw(TEN, i);
        auto reward = reply.gashaRewardList.begin();
        for (std::size_t table = 0; table < tables.size(); table++)
            for (std::int64_t n = 0; n < tables[table]["lottery_num"]; n++)
                drawn[table][(reward++)->item.itemId]++;
        EXPECT_EQ(reward, reply.gashaRewardList.end());
    }
    for (std::size_t table = 0; table < tables.size(); table++) {
        std::map<std::int64_t, double> weights;
        for (const DesignRow& row : DesignTable("GashaGroup", "gasha_table_item"))
            if (row["gasha_table_id"] == tables[table]["gasha_table_id"])
                weights[row["item_id"]] += double(row["weight"]);
        const double whole = std::accumulate(weights.begin(), weights.end(), 0.0,
                                             [](double sum, const auto& row) { return sum + row.second; });
        const double count = TIMES * double(tables[table]["lottery_num"]);
        for (const auto& [character, weight] : weights) {
            const double share = weight / whole;
            EXPECT_NEAR(drawn[table][character], count * share, 5 * std::sqrt(count * share * (1 - share)))
                << character;
            drawn[table].erase(character);
        }
        EXPECT_TRUE(drawn[table].empty()) << "somebody came who isn't on the list";
    }
}

TEST(Draws, AreNotPaidTwiceWhenTheReplyIsLost) {
    Drawing drawing;
    const int before = drawing.player.Get<Items>().StoneCount();
    const auto draw = [&drawing] {
        ExecuteGashaResponse reply = drawing.Draw(2, 77);
        reply.common = {}; // the time
        return ToLogText(reply);
    };
    const std::string first = draw(), again = draw();
    EXPECT_EQ(first, again);
    EXPECT_EQ(before - drawing.player.Get<Items>().StoneCount(),
              FindDesign("GashaGroup", "gasha_pack", "gasha_pack_id", 2)["consume_item_num"]);
}

/// What fails in the midst of it has changed nothing.
TEST(Draws, CostNothingWhereThereIsNothingToDraw) {
    Drawing drawing;
    Content tables(CONTENT_FOLDER);
    tables.Add("master/GashaGroup/gasha_table_item.json", "[]");
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    const Json before = drawing.player.ToJson();
    EXPECT_EQ(drawing.Draw(1, 1).resultStatus, StatusCode::ERROR_UNKNOWN);
    EXPECT_EQ(drawing.player.ToJson(), before);
}

TEST(Draws, OfferOneStepAfterTheOther) {
    constexpr std::int32_t STEPS = 2;
    Drawing drawing;
    std::vector<std::int32_t> offered;
    for (int i = 0; i < 4; i++) {
        const auto offers = drawing.Ask<GetGashaInfoResponse>(GetGashaInfoRequest{}).gashaInfoList;
        const auto step = std::ranges::find(offers, STEPS, &GashaInfo::gashaSeriesId);
        ASSERT_NE(step, offers.end());
        EXPECT_EQ(step->maxStep, 3);
        offered.push_back(step->stepNumber);
        EXPECT_EQ(drawing.Draw(step->gashaPackId, 100 + i).resultStatus, 0);
    }
    EXPECT_EQ(offered, (std::vector<std::int32_t>{1, 2, 3, 1}));
}

/// A special price for the first one, and another pack that is always there.
TEST(Draws, StayAtTheirLastStepBesideWhatHasNone) {
    constexpr std::int32_t SERIES = 2, ALWAYS = -1;
    Content tables(CONTENT_FOLDER);
    for (const auto& [table, before, after] :
         {std::tuple("gasha_series", R"("return_to_head_flag": 1)", R"("return_to_head_flag": 0)"),
          {"gasha_pack", R"("step_number": 3)", R"("step_number": -1)"}}) {
        const std::string path = std::string("master/GashaGroup/") + table + ".json";
        std::string text = tables.Read(path);
        tables.Add(path, text.replace(text.find(before), std::string_view(before).size(), after));
    }
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    Drawing drawing;
    std::int64_t nonce = 0;
    for (const std::int32_t step : {1, 2, 2}) {
        std::map<std::int32_t, std::int32_t> packs; // by their steps
        for (const GashaInfo& offer : drawing.Ask<GetGashaInfoResponse>(GetGashaInfoRequest{}).gashaInfoList)
            if (offer.gashaSeriesId == SERIES)
                packs[offer.stepNumber] = offer.gashaPackId;
        ASSERT_EQ(packs.size(), 2U);
        for (const std::int32_t drawn : {ALWAYS, step})
            EXPECT_EQ(drawing.Draw(packs.at(drawn), ++nonce).resultStatus, 0);
    }
}

TEST(Draws, AreNotOfferedOnceTheyAreUsedUp) {
    constexpr std::int32_t FREE_SERIES = 0, FREE = 7;
    Drawing drawing;
    const auto isOffered = [&] {
        const auto offers = drawing.Ask<GetGashaInfoResponse>(GetGashaInfoRequest{}).gashaInfoList;
        return std::ranges::count(offers, FREE_SERIES, &GashaInfo::gashaSeriesId) > 0;
    };
    EXPECT_TRUE(isOffered());
    drawing.Draw(FREE, 1);
    EXPECT_FALSE(isOffered());
}

}
