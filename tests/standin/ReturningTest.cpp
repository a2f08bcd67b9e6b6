#include "engine/core/Routine.hpp"
#include "engine/format/Format.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Outage.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Promotion.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <ranges>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// What changes while players are away.
struct Returning : testing::Test, DirectClient {
    void Wait(std::int64_t milliseconds) { world.clockAhead += std::chrono::milliseconds(milliseconds); }
};

TEST_F(Returning, LastSeasonIsPaidOnceAndToldUntilItIsSeen) {
    const auto top = [this] { return Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}); };
    player.Get<Rating>().points = 410;
    const RatingTopInfoResponse before = top();
    EXPECT_TRUE(before.prevSeasonReward.empty());
    EXPECT_EQ(before.trendCharacter.size(), 3U);

    Wait(before.endDate - world.Now() + HOUR);
    const RatingTopInfoResponse after = top();
    EXPECT_EQ(after.seasonId, before.seasonId + 1);
    EXPECT_EQ(after.prevRank, before.rank);
    EXPECT_EQ(after.rp, 205);
    EXPECT_FALSE(after.prevSeasonReward.empty());
    const std::size_t presents = player.Get<Presents>().waiting.size();
    EXPECT_EQ(top().prevSeasonReward.size(), after.prevSeasonReward.size()) << "the first reply may have been lost";
    Ask<GetPrevSeasonRewardResponse>(GetPrevSeasonRewardRequest{});
    EXPECT_TRUE(top().prevSeasonReward.empty());
    EXPECT_EQ(player.Get<Presents>().waiting.size(), presents);
    EXPECT_GT(presents, 0U);
}

/// Who comes each day, now a little earlier, now a little later, gets all that he has paid for.
TEST_F(Returning, APassBringsEachOfItsDeliveries) {
    constexpr std::int32_t PASS = 201, DAYS = 30;
    Wait(BeginOfDay(GameDay(world.Now()) + 1) + 14 * HOUR - world.Now());
    player.SetNow(world.Now());
    StoneShop::Buy(player, PASS);
    GiveVipRewardRequest take;
    take.vipId = PASS;
    for (std::int32_t day = 0; day < DAYS; day++) {
        EXPECT_EQ(Ask<GiveVipRewardResponse>(take).resultStatus, 0) << day;
        Wait(DAY + (day % 2 == 0 ? -HOUR : HOUR));
    }
}

TEST_F(Returning, APassThatHasBroughtAllCanBeBoughtAgain) {
    constexpr std::int32_t PASS = 201, ALL = 30;
    const auto isOnSale = [&] {
        const auto wares = Ask<GetShopItemListResponse>(GetShopItemListRequest{}).shopItemList;
        return std::ranges::find(wares, PASS, &ShopProduct::shopItemId)->remainingCount > 0;
    };
    player.Get<StoneShop>().passes[PASS] = {.end = world.Now() + 20 * DAY, .received = ALL - 1};
    EXPECT_FALSE(isOnSale());
    player.Get<StoneShop>().passes[PASS].received = ALL;
    EXPECT_TRUE(isOnSale());
}

TEST_F(Returning, WhatWasPaidForByTheHourStopsWhileTheServersAreAway) {
    constexpr std::int32_t OPEN = 2002, CLOSED = 2003, PASS = 201;
    constexpr std::int64_t AWAY = 2 * HOUR;
    const std::int64_t begin = world.Now();
    player.Get<Story>().trainCategories = {{OPEN, {.ExpireDate = begin + HOUR}}, {CLOSED, {.ExpireDate = begin - 1}}};
    player.Get<StoneShop>().passes[PASS].end = begin + DAY;
    Wait(AWAY);
    GoOnAfterOutage(world, begin);
    EXPECT_GE(player.Get<Story>().trainCategories.at(OPEN).ExpireDate, begin + HOUR + AWAY);
    EXPECT_LT(player.Get<Story>().trainCategories.at(CLOSED).ExpireDate, begin);
    EXPECT_GE(player.Get<StoneShop>().passes[PASS].end, begin + DAY + AWAY);
}

/// The ranking of the previous season is shown by the same number.
TEST_F(Returning, WhoWasAwayForAYearHearsOfNoOlderSeasonThanTheLast) {
    player.Get<Rating>().points = 3;
    Ask<RatingTopInfoResponse>(RatingTopInfoRequest{});
    Wait(366 * DAY);
    const auto after = Ask<RatingTopInfoResponse>(RatingTopInfoRequest{});
    EXPECT_EQ(after.prevSeasonId, after.seasonId - 1);
    EXPECT_TRUE(after.prevSeasonReward.empty());
    EXPECT_FALSE(player.Get<Presents>().waiting.empty());
}

/// For new players and others alike. The next one may have the same id.
TEST_F(Returning, ALoginBonusRunsFromItsFirstDayToItsLast) {
    const std::int64_t today = GameDay(world.Now());
    const auto date = [](std::int64_t day) {
        const std::chrono::year_month_day on{std::chrono::sys_days(std::chrono::days(day))};
        return Format("{0}-{1:D2}-{2:D2} 15:00", {int(on.year()), unsigned(on.month()), unsigned(on.day())});
    };
    const auto announce = [&date](std::int64_t begin) {
        Content tables(CONTENT_FOLDER);
        tables.Add("master/LoginBonusGroup/login_bonus_event_master.json",
                   R"([{"login_bonus_event_id": 7, "title_id": 1, "get_text_id": 1, "start_date": ")" + date(begin) +
                       R"(", "end_date": ")" + date(begin + 3) + R"(", "login_bonus_item_table_id": 2}])");
        SetDesignContent(tables);
    };
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    announce(today + 2);
    std::string days;
    for (std::int64_t nonce = 1; nonce <= 10; nonce++, Wait(DAY)) {
        if (nonce == 8)
            announce(today + 8);
        const auto events = Ask<CheckNewDayResponse>(CheckNewDayRequest{.nonce = nonce}).loginBonusEventList;
        days += events.empty() ? "-" : std::to_string(events.front().loginDays);
    }
    EXPECT_EQ(days, "--123---12");
}

TEST_F(Returning, WhoCameWhileNoLoginBonusRanGetsTheNextOneFromItsFirstDay) {
    player.Get<Logins>() = {.total = 9};
    const auto reply = Ask<CheckNewDayResponse>(CheckNewDayRequest{.nonce = 1});
    EXPECT_EQ(reply.loginBonusMonthly.loginDays, 1);
    ASSERT_FALSE(reply.loginBonusEventList.empty());
    EXPECT_EQ(reply.loginBonusEventList.front().loginDays, 1);
}

TEST_F(Returning, ASeasonKeepsItsNumberWhenOlderOnesLeaveTheTables) {
    const auto top = [this] { return Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}); };
    const std::int32_t season = top().seasonId;
    Content tables(CONTENT_FOLDER);
    const std::string path = "master/RatingGroup/rating_battle_season.json";
    std::string text = tables.Read(path);
    for (const auto& [first, second] :
         {std::pair("@2026-02", "@2026-03"), {"@2026-01", "@2026-02"}, {"[1, 1]", "[2, 1]"}})
        text.replace(text.find(first), std::string_view(first).size(), second);
    tables.Add(path, text);
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    EXPECT_EQ(top().seasonId, season);
}

TEST_F(Returning, WhoMissedAWholeSeasonGetsTheRewardOfTheOneHePlayed) {
    constexpr std::int16_t STONE = 1, GOOD_RANK = 7;
    const auto top = [this] { return Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}); };
    const RatingTopInfoResponse before = top();
    AddRivals(world);
    const auto ranks = DesignTable("RatingGroup", "rating_battle_rank");
    player.Get<Rating>().points = std::int32_t(ranks.at(GOOD_RANK - 1)["rank_up_point"]);
    Wait(before.endDate - world.Now() + 33 * DAY);
    const RatingTopInfoResponse after = top();
    ASSERT_EQ(after.seasonId, before.seasonId + 2);
    EXPECT_LT(after.prevRank, GOOD_RANK) << "he went on with half of his points";
    EXPECT_FALSE(after.prevSeasonReward.empty());
    EXPECT_TRUE(std::ranges::any_of(player.Get<Presents>().waiting, [](const auto& present) {
        return present.itemType == STONE && present.itemNum == 5 * GOOD_RANK;
    }));
    const auto last = Ask<GetPrevTopRankingResponse>(GetPrevTopRankingRequest{.page = 1});
    EXPECT_GT(last.rankingUserList.size(), 10U) << "the rivals fought on";
}

TEST_F(Returning, PromotionGamesEndWithTheirSeason) {
    const auto top = [this] { return Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}); };
    const std::int64_t end = top().endDate;
    player.Get<Rating>().points = 399;
    player.Get<Promotion>() = {.isRunning = true, .results = {BattleResultForZephykApi::Win}};
    EXPECT_NE(top().promotionBattleStatus, 0);
    Wait(end - world.Now() + HOUR);
    const RatingTopInfoResponse after = top();
    EXPECT_EQ(after.promotionBattleStatus, 0);
    EXPECT_TRUE(after.promotionBattleWltab.empty());
}

TEST_F(Returning, NeighboursHaveSaidYesByTheNextLook) {
    AddNeighbours(world, player);
    const auto friends = [this] { return Ask<GetFriendListResponse>(GetFriendListRequest{}).friendList; };
    const std::size_t before = friends().size();
    AddRivals(world);
    const std::int64_t rival = world.Players().rbegin()->first;
    EXPECT_EQ(Ask<SendFriendRequestResponse>(SendFriendRequestRequest{.otherUserId = rival}).resultStatus, 0);
    const auto after = friends();
    ASSERT_EQ(after.size(), before + 1);
    EXPECT_EQ(std::ranges::count(after, rival, &UserFriendInfo::userId), 1);
    for (const UserFriendInfo& other : after)
        EXPECT_LT(other.lastAccess, world.Now()) << "nobody is always there";
}

TEST_F(Returning, AFriendshipCountsForBoth) {
    Player& other = world.GetPlayer(2);
    const auto made = [](Player& one) { return std::ranges::max(one.Get<Missions>().progress | std::views::values); };
    player.Get<Friends>().requests = {other.Uid()};
    Ask<ApproveFriendRequestResponse>(ApproveFriendRequestRequest{.otherUserId = other.Uid()});
    EXPECT_EQ(player.Get<Missions>().progress, other.Get<Missions>().progress);
    EXPECT_EQ(made(other), 1);
}

/// Three victories on a Monday lead to the first ten; whoever then stays away falls back.
TEST_F(Returning, RivalsGoOnFightingInTheRankingEvent) {
    constexpr std::int64_t WEEK = 7 * DAY, MONDAY = 4 * DAY; // since the first of all game days
    constexpr std::int32_t STAGE = 50001000, SCORE = 4'000;
    AddRivals(world);
    Wait(WEEK - (world.Now() - BeginOfDay(0) - MONDAY) % WEEK + 20 * HOUR);
    player.SetNow(world.Now());
    for (int i = 0; i < 3; i++)
        RankingEvent::Of(player).Count(STAGE, SCORE, world.Now());
    const auto place = [this] {
        return Ask<GetRankingEventInfoResponse>(GetRankingEventInfoRequest{}).rankingEventInfo.totalRank;
    };
    EXPECT_LE(place(), 10);
    Wait(2 * DAY);
    EXPECT_GT(place(), 10);

    Wait(5 * DAY); // the next Monday
    const auto last = Ask<GetRankingEventInfoResponse>(GetRankingEventInfoRequest{}).rankingEventInfo;
    EXPECT_EQ(last.totalScore, 0);
    EXPECT_FALSE(player.Get<Presents>().waiting.empty()) << "what his points had earned";
    EXPECT_TRUE(last.totalRankRewardReceivableFlg);
    EXPECT_GT(last.totalRank, 10);
    const auto reward = [this](std::int64_t nonce) {
        return Ask<GetRankingEventRankingRewardResponse>(GetRankingEventRankingRewardRequest{.nonce = nonce});
    };
    const auto isTold = [this] {
        return Ask<GetNotificationStatusResponse>(GetNotificationStatusRequest{})
                   .notificationStatus.rankingEventRankReward != 0;
    };
    EXPECT_TRUE(isTold());
    EXPECT_EQ(reward(1).gainedRewardItemList.size(), 1U);
    EXPECT_NE(reward(2).resultStatus, 0);
    EXPECT_FALSE(isTold());
}

/// In up to ten places, for the last rank that the row reaches down to, or for a part of all players.
TEST_F(Returning, EachDayOfTheRankingEventBringsItsOwn) {
    constexpr std::int32_t STAGE = 50001000;
    Content tables(CONTENT_FOLDER);
    tables.Add("master/RankEventGroup/ranking_event_ranking_reward.json", R"([
        {"ranking_event_group_id": 1, "day_id": 1, "reward_receive_runk_num": 999, "reward10_item_type": 1, "reward10_item_num": 10},
        {"ranking_event_group_id": 1, "day_id": 2, "reward_receive_runk_num": 1, "reward01_item_type": 1, "reward01_item_num": 20},
        {"ranking_event_group_id": 1, "day_id": 2, "reward_receive_runk_percent_num": 1, "reward01_item_type": 1, "reward01_item_num": 21},
        {"ranking_event_group_id": 1, "day_id": 2, "reward_receive_runk_percent_num": 100, "reward01_item_type": 1, "reward01_item_num": 22}])");
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    AddRivals(world);
    Wait(BeginOfDay(RankingEvent::MondayOf(GameDay(world.Now())) + 7) + HOUR - world.Now());
    for (const std::int32_t brought : {10, 22}) {
        player.SetNow(world.Now());
        RankingEvent::Of(player).Count(STAGE, 1, world.Now());
        Wait(DAY);
        const auto reply = Ask<GetRankingEventRankingRewardResponse>(
            GetRankingEventRankingRewardRequest{.isDaily = 1, .nonce = brought});
        ASSERT_EQ(reply.gainedRewardItemList.size(), 1U);
        EXPECT_EQ(reply.gainedRewardItemList[0].item.itemCount, brought);
    }
}

/// He collects nothing before the week is over. The next one has neither his mission nor his rewards, but others.
TEST(Publishers, TakeNothingBackThatPlayersHaveEarned) {
    constexpr std::int32_t STAGE = 50001000, SCORE = 4'000, TO_WIN_SO = 1031, THERE = 60010200;
    const auto presentsIn = [](const Content& nextWeek) {
        DirectClient client;
        Missions::Of(client.player).Count(TO_WIN_SO, 5, THERE);
        RankingEvent::Of(client.player).Count(STAGE, SCORE, client.player.Now());
        SetDesignContent(nextWeek);
        const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
        client.player.FromJson(client.player.ToJson()); // the servers have begun anew with it
        client.player.SetNow(client.player.Now() + 7 * DAY);
        Missions::Of(client.player);
        RankingEvent::Of(client.player);
        std::vector<std::pair<std::int16_t, std::int32_t>> presents;
        for (const PresentBox& present : client.player.Get<Presents>().waiting)
            presents.emplace_back(present.itemType, present.itemNum);
        return presents;
    };
    const std::string rewards = "master/RankEventGroup/ranking_event_point_reward.json", first = "\"reward_id\": 1,";
    const Content same(CONTENT_FOLDER);
    Content other(CONTENT_FOLDER);
    other.Add("master/MissionGroup/mission_master.json", "[]");
    other.Add(rewards, same.Read(rewards).replace(same.Read(rewards).find(first), first.size(), "\"reward_id\": 77,"));
    EXPECT_EQ(presentsIn(same).size(), 4U);
    EXPECT_EQ(presentsIn(other), presentsIn(same));
}

TEST_F(Returning, SoupIsServedForAMonth) {
    auto soupEnds = [this, nonce = 0]() mutable {
        return Ask<CheckNewDayResponse>(CheckNewDayRequest{.nonce = ++nonce}).comebackEventCloseDatetime;
    };
    EXPECT_EQ(soupEnds(), 0);
    Wait(40 * DAY);
    const std::int64_t end = soupEnds();
    EXPECT_GT(end, world.Now() + 29 * DAY);
    Wait(20 * DAY);
    EXPECT_EQ(soupEnds(), end) << "each visit put it off";
}

TEST_F(Returning, NobodyHasAPlaceWithoutPoints) {
    AddRivals(world);
    EXPECT_EQ(Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}).seasonRanking, 0);
    EXPECT_NE(Ask<GetPlayerRankingResponse>(GetPlayerRankingRequest{}).resultStatus, 0);
    player.Get<Rating>().points = 30;
    EXPECT_GT(Ask<RatingTopInfoResponse>(RatingTopInfoRequest{}).seasonRanking, 1);
}

TEST_F(Returning, EachLevelBringsStamina) {
    constexpr std::int32_t MISSION = 101;
    Missions& missions = Missions::Of(player);
    missions.points = 95; // five are missing
    missions.progress[MISSION] = 1'000;
    const auto reply = Ask<GetMissionRewardResponse>(GetMissionRewardRequest{.missionIdList = {MISSION}, .nonce = 1});
    EXPECT_EQ(reply.currentZlv, 2);
    EXPECT_EQ(reply.staminaInfo.maxStamina, 101);
    EXPECT_EQ(reply.staminaInfo.currentStamina, 101);
}

}
