#include "data/player/UserData.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/UserParameter.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/API.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "standin/StandInServers.hpp"
#include "standin/agent/Profile.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/standin/LiveConnection.hpp"

#include <gtest/gtest.h>

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t NOW = 1'700'000'000'000; // 22:13:20

class UserDataTest : public testing::Test {
protected:
    UserDataTest() {
        game.GetApplication().GetDevice().clock.uptime = [this] { return uptime; };
        data.login.UpdateLastResponseReceiveTime(NOW);
    }
    ~UserDataTest() override { TimeFunction::SetServerTime(-1); }

    void Wait(std::int64_t seconds) { uptime += seconds * 1000; }

    std::int64_t uptime = 0;
    SmallGame game;
    UserData& data = Player();
    LocalSaveData& saved = Saves();
};

TEST_F(UserDataTest, KeepsWhatTheServerTellsOfThePlayer) {
    StandIn::StandInServers servers;
    std::array<std::uint8_t, 16> token{};
    {
        const auto lock = servers.world.Lock();
        StandIn::Player& player = servers.world.GetPlayer(7);
        player.Get<StandIn::Profile>().name = "Ann";
        token = servers.world.IssueToken(player);
    }
    Quillet::Runtime::ServerCommon::ServerConnection agent(API::Messages());
    agent.SetSettings({.UseSSL = false});
    Connect(agent, servers.agent.Port());
    Arrival<HelloResponse> hello;
    agent.Call(API::Hello, token, hello.Hand(), [](const HelloErrorResponse&) {});
    hello.Wait();
    Arrival<GetHomeInfoResponse> home;
    agent.Call(API::GetHomeInfo, home.Hand());
    const GetHomeInfoResponse reply = home.Wait();

    data.login.UpdateLastResponseReceiveTime(reply.common.serverTime);
    data.UpdateApiRequest(reply.CmdId, reply.common.serverTime);
    data.common.UpdateCommon(reply.userStatus);
    data.common.stamina.UpdateStamina(reply.staminaInfo);
    EXPECT_EQ(data.common.name, "Ann");
    EXPECT_EQ(saved.common.Name(), "Ann") << "the device remembers it";
    EXPECT_EQ(data.common.stamina.GetCurrentStaminaValue(), 100);
    EXPECT_FALSE(data.isUpdateRequestTime(reply.CmdId));
}

TEST_F(UserDataTest, StaminaRecoversWithTheClock) {
    Mirror::Common::Stamina& stamina = data.common.staminaTmp;
    stamina.UpdateStamina(StaminaInfo{.currentStamina = 40, .maxStamina = 50, .nextHealingTime = NOW + 120'000});
    EXPECT_EQ(data.common.stamina.GetCurrentStaminaValue(), 0) << "the rewards are not shown yet";
    data.common.StaminaUpdate();
    struct Moment {
        std::int64_t wait;
        std::int32_t value;
        std::int64_t nextSeconds;
    };
    for (const auto& [wait, value, next] : {Moment{0, 40, 120}, Moment{119, 40, 1}, Moment{2, 41, 299},
                                            Moment{2698, 49, 1}, Moment{1, 50, 0}, Moment{9999, 50, 0}}) {
        Wait(wait);
        EXPECT_EQ(data.common.stamina.GetCurrentStaminaValue(), value) << wait;
        EXPECT_EQ(data.common.stamina.GetNextStaminaSpan().ticks / TimeSpan::SECOND, next) << wait;
    }
    stamina.UpdateStamina(StaminaInfo{.maxStamina = 30'000, .nextHealingTime = NOW});
    EXPECT_EQ(stamina.recoveryTime, NOW + 29'999 * 300'000LL);
}

TEST_F(UserDataTest, OnlineStaminaRecoversWithTheClock) {
    struct Case {
        std::int64_t secondsToFull;
        std::int16_t interval;
        std::int32_t value;
        std::int64_t nextSeconds;
    };
    for (const auto& [secondsToFull, interval, value, next] :
         {Case{150, 60, 2, 30}, Case{120, 60, 3, 60}, Case{1, 60, 4, 1}, Case{0, 60, 5, 0}, Case{-500, 60, 5, 0},
          Case{150, 0, 5, 0}, Case{150, -1, 5, 0}}) {
        data.onlineData.UpdateOnlineStaminaInfo(
            {.maxStamina = 5, .healingInterval = interval, .maxHealingTime = NOW + secondsToFull * 1000});
        EXPECT_EQ(data.onlineData.GetCurrentStamina(), value) << secondsToFull << '/' << interval;
        EXPECT_EQ(data.onlineData.GetNextStaminaSpan().ticks, next * TimeSpan::SECOND) << secondsToFull;
    }
}

TEST_F(UserDataTest, BadgesCountWhatThePlayerHasNotTaken) {
    data.notification.UpdateData({.presentCount = 5, .limitedPresentCount = 1}, {{.bannerId = 3}});
    data.notification.AddPresentReceivedCount(2);
    EXPECT_EQ(data.notification.PresentBadge(), 3);
    data.notification.AddPresentReceivedCount(3);
    data.notification.AddLimitedPresentReceiveCount(1);
    EXPECT_EQ(data.notification.PresentBadge() + data.notification.LimitedPresentBadge(), 0);
    data.notification.UpdateData({.presentCount = 4});
    EXPECT_EQ(data.notification.PresentBadge(), 4);
    EXPECT_EQ(data.notification.EventBannerList().size(), 1U) << "only the home screen brings new ones";
}

TEST_F(UserDataTest, NoticesComeByPriorityThenOrderThenDate) {
    constexpr std::int64_t MONTH = 31LL * 24 * 3600 * 1000;
    data.information.AddListData({{.id = 1, .startTime = NOW},
                                  {.id = 2, .startTime = NOW + 3 * MONTH},
                                  {.id = 3, .displayOrder = 1},
                                  {.id = 4, .priorityFlg = 1}});
    std::vector<std::int32_t> ids;
    for (const auto& notice : data.information.List())
        ids.push_back(notice.id);
    EXPECT_EQ(ids, (std::vector{4, 3, 2, 1}));
}

TEST_F(UserDataTest, StoryProgressComesFromTheStatusOfEachBattle) {
    constexpr std::int32_t LIMITED = 60010300, FREE = 10100400, UNKNOWN = 999'999;
    struct Case {
        const char* text;
        std::array<bool, 4> flags;
    };
    for (const auto& [text, flags] :
         {Case{"0000111", {true, true, true, true}}, Case{"0000011", {true, true, false, false}},
          Case{"0000101", {true, false, true, false}}, Case{"11111", {false, false, true, false}}, Case{"", {}}}) {
        data.storyData.UpdateMasterInfo({.storyMasterId = LIMITED, .currentChallengeDetailIdList = text});
        EXPECT_EQ(data.storyData.masterInfo[LIMITED].challengeFlags, flags) << text;
    }
    GetStoryModeStatusResponse page;
    page.storyModeStatusList = {{.storyMasterId = UNKNOWN},
                                {.storyMasterId = LIMITED, .currentStoryProgressStatus = 2, .tryCountDay = 1},
                                {.storyMasterId = FREE, .tryCountDay = 5}};
    data.storyData.UpdateMasterInfo(page);
    EXPECT_EQ(data.storyData.masterInfo[LIMITED].progress, Mirror::StoryProgress::Clear);
    EXPECT_EQ(data.storyData.masterInfo[LIMITED].remainingPlayTimes, 2);
    EXPECT_EQ(data.storyData.masterInfo[FREE].remainingPlayTimes, -1) << "no limit";
    EXPECT_FALSE(data.storyData.masterInfo.contains(UNKNOWN));
}

TEST_F(UserDataTest, CharacterBonusIsNewOnceWhenItsRankIsReached) {
    constexpr std::int32_t CATEGORY = 50, UNKNOWN = 77; // bonuses 1, 2, 3... from rank 5, 10, 15... on
    const auto ranks = [](std::int32_t rank) {
        GetRankBonusResponse response;
        response.charaRankBonuses = {{UNKNOWN, 99}, {CATEGORY, rank}};
        return response;
    };
    Mirror::CharacterBonusData& bonuses = data.characterBonus;
    EXPECT_EQ(bonuses.Initialize(ranks(5)), 1);
    EXPECT_TRUE(bonuses.BonusMap().at(CATEGORY)[0].isClear);
    EXPECT_FALSE(bonuses.BonusMap().at(CATEGORY)[0].isNew) << "it counted before";
    EXPECT_FALSE(bonuses.BonusMap().at(CATEGORY + 1)[0].isClear);

    EXPECT_EQ(bonuses.Update(ranks(14)), 2);
    EXPECT_TRUE(bonuses.BonusMap().at(CATEGORY)[1].isNew);
    EXPECT_EQ(bonuses.Update(ranks(14)), 0) << "the missions know";
    EXPECT_EQ(saved.character.BonusNewFlg(), std::vector{2});
    bonuses.RemoveNewFlg(CATEGORY);
    EXPECT_FALSE(bonuses.BonusMap().at(CATEGORY)[1].isNew);
}

TEST_F(UserDataTest, RepliesGetOldWithTheHour) {
    constexpr std::int64_t MINUTE = 60'000, HOUR = 60 * MINUTE;
    constexpr std::int64_t TEN = NOW - NOW % (24 * HOUR) + 10 * HOUR;
    struct Case {
        std::int64_t then, now;
        bool isOld;
    };
    EXPECT_TRUE(data.isUpdateRequestTime(1)) << "never asked";
    for (const auto& [then, now, isOld] :
         {Case{59 * MINUTE, 60 * MINUTE, true}, Case{0, 59 * MINUTE, false},
          Case{45 * MINUTE, 24 * HOUR + 15 * MINUTE, false}, Case{0, 24 * HOUR, true}}) {
        data.UpdateApiRequest(1, TEN + then);
        data.login.UpdateLastResponseReceiveTime(TEN + now);
        EXPECT_EQ(data.isUpdateRequestTime(1), isOld) << then << ' ' << now;
    }
    data.UpdateApiRequest(1, TEN + 24 * HOUR);
    data.RemoveApiRequest(1);
    EXPECT_TRUE(data.isUpdateRequestTime(1));
}

TEST_F(UserDataTest, LanguageIsCountedAsTheServerDoes) {
    for (const auto& [id, language] :
         {std::pair(0, Language::Japanese), {1, Language::English}, {5, Language::Spanish}, {6, Language::None}}) {
        data.common.UpdateLanguage({.languageId = std::uint8_t(id)});
        EXPECT_EQ(data.common.language, language) << id;
    }
}

TEST_F(UserDataTest, VersionOfTheAppComesInOneNumber) {
    GetVersionResponse response;
    response.androidRomVersion = (1 << 20) + (12 << 10) + 3;
    data.version.Update(response);
    EXPECT_EQ(data.version.romRequireMajorVersion, 3);
    EXPECT_EQ(data.version.romRequireMinorVersion, 12);
}

TEST_F(UserDataTest, ShopsAreMarkedUntilThePlayerLooks) {
    using Marks = LatestAttentionVersion;
    const TemporaryFolder folder;
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    GetLatestAttentionVersionResponse response;
    response.gashaVersion = 3;
    response.shopPackageVersion = 4;
    response.isTradingUnreshuffled = 1;
    data.latestAttentionVersion.UpdateLatestAttentionVersionData(response);
    EXPECT_TRUE(Marks::IsDispGashaAttention());
    EXPECT_TRUE(Marks::IsDispShopAttention());
    Marks::ReflectGasha();
    Marks::ReflectShop();
    Marks::ReflectTrading();
    saved.latestAttentionVersion = {}; // as the next start finds it
    bool isRead = false;
    saved.latestAttentionVersion.Load(Free([&isRead] { isRead = true; }));
    ASSERT_TRUE(game.RunUntil([&] { return isRead; }));
    EXPECT_FALSE(Marks::IsDispGashaAttention());
    EXPECT_FALSE(Marks::IsDispShopAttention());
    EXPECT_TRUE(Marks::IsDispTradingAttention()) << "until the list was reshuffled";
}

TEST_F(UserDataTest, RankOfRatedBattlesFollowsThePoints) {
    struct Case {
        std::int64_t points;
        bool isNext, isUp;
        std::int32_t rank;
    };
    for (const auto& [points, isNext, isUp, rank] :
         {Case{-1, false, true, 1}, Case{-1, true, true, 2}, Case{99, false, true, 1}, Case{100, false, true, 2},
          Case{99, false, false, 2}, Case{1'199, true, true, 10}, Case{1'200, true, true, 10}})
        EXPECT_EQ(UserParameter::GetRatingBattleRankData(points, isNext, isUp)->battle_rank, rank) << points;
    EXPECT_EQ(UserParameter::GetMaxRatingBattleRankData()->battle_rank, 10);
}

}
