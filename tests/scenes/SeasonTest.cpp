#include "ScreenTest.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/StatusCode.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/online/OnlineBattleSeasonInfo.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/online/OnlineRankingSuccessive.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "scenes/online/OnlineResultDialog.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"
#include "scenes/online/PromotionNews.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Promotion.hpp"

using namespace Zephyk::Api;

namespace {

/// A player who comes back to the rated battles, where many others have fought meanwhile.
class SeasonTest : public ScreenTest {
protected:
    SeasonTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            StandIn::AddRivals(game.world.servers.world);
        }
        Download();
        Mirror::Tutorial& guides = Player().tutorialData; // he has read them all
        guides.state = Mirror::Tutorial::State::FinishedAll;
        for (std::int64_t guide = 1; guide < 20; guide++)
            guides.flags[Format("tutorial_{0:D3}", {guide})] = true;
    }

    using Milliseconds = std::chrono::milliseconds;
    static constexpr Milliseconds SHORTLY{5000};

    void Pass(Milliseconds time) {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.clockAhead += time;
    }
    /// Until shortly before the season's end.
    void PassSeason() {
        std::int64_t end = 0;
        for (const rating_battle_season& season : rating_battle_season::data())
            if (StoryFunction::IsInPeriod(season.begin_date, season.end_date))
                end = TimeFunction::ToUnixTime(StoryFunction::GetDate(season.end_date));
        Pass(Milliseconds(end - TimeFunction::NowUnixTime()) - SHORTLY);
        ClientRequest::CheckNewDay({.nonce = 1});
        game.RunUntil([] { return Player().login.LastLoginCheckTime() > 0; });
    }
};

TEST_F(SeasonTest, TheLastSeasonIsPaidAndToldOnceThenTheNewOneIsAnnounced) {
    const std::size_t before = game.world.Get<StandIn::Presents>().waiting.size();
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    const auto& forRank = Screen<OnlineBattleSeasonRewardDialog>();
    EXPECT_TRUE(forRank.rankIcon->GetGameObject().Active());
    EXPECT_EQ(game.world.servers.agent.Received(GetPrevSeasonRewardRequest::CmdId), 0) << "it isn't told yet";
    TapTwice(*forRank.buttons[0]);
    const auto& forPlace = Screen<OnlineBattleSeasonRewardDialog>();
    EXPECT_FALSE(forPlace.rankIcon->GetGameObject().Active());
    Tap(*forPlace.buttons[0]);
    EXPECT_TRUE(game.ShowsPart(Localized("ONL_0207")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<OnlineBattleTop>();
    const std::size_t paid = game.world.Get<StandIn::Presents>().waiting.size();
    EXPECT_GT(paid, before);
    EXPECT_EQ(std::size_t(Player().notification.PresentBadge() + Player().notification.LimitedPresentBadge()), paid);
    game.PressBackKey(1);
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    Screen<OnlineBattleTop>();
    EXPECT_EQ(game.world.Get<StandIn::Presents>().waiting.size(), paid);
}

TEST_F(SeasonTest, ItsEndIsSeenOnAnOpenScreen) {
    constexpr Milliseconds MINUTE{60'000};
    PassSeason();
    const auto& top = GoAndRead<OnlineBattleTop>();
    EXPECT_FALSE(top.remainText->text.empty());
    Pass(SHORTLY);
    ClientRequest::GetNotificationStatus(); // which tells the time
    ASSERT_TRUE(game.RunUntil([&] { return top.seasonTitleText->text == Localized("ONL_0014"); }));
    Screen<OnlineBattleTop>();
    EXPECT_FALSE(top.standing->Active());
    Pass(MINUTE); // the next one begins with a new day
    ClientRequest::GetNotificationStatus();
    EXPECT_TRUE(game.Shows(Localized("GEN_1100")));
}

TEST_F(SeasonTest, ItsEndIsSeenOnceTheNewsAreRead) {
    PassSeason();
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    const auto& forRank = Screen<OnlineBattleSeasonRewardDialog>();
    Pass(SHORTLY);
    ClientRequest::GetNotificationStatus();
    game.RunSeconds(2);
    Tap(*forRank.buttons[0]);
    const auto& forPlace = Screen<OnlineBattleSeasonRewardDialog>();
    EXPECT_FALSE(forPlace.rankIcon->GetGameObject().Active());
    Tap(*forPlace.buttons[0]);
    EXPECT_TRUE(game.ShowsPart(Localized("ONL_0207")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    const auto& top = Screen<OnlineBattleTop>();
    EXPECT_TRUE(game.RunUntil([&] { return top.seasonTitleText->text == Localized("ONL_0014"); }));
    Screen<OnlineBattleTop>();
}

TEST_F(SeasonTest, ItsEndIsSeenOnAnOpenRankingWithTheNextPage) {
    PassSeason();
    auto& ranking = Go<OnlineRankingTop>();
    EXPECT_TRUE(ranking.HasNextPage());
    Pass(SHORTLY);
    ClientRequest::GetNotificationStatus();
    ASSERT_TRUE(game.RunUntil([] { return TimeFunction::NowUnixTime() >= Player().onlineData.topInfo.endDate; }));
    ranking.OnNextPage();
    EXPECT_TRUE(game.RunUntil([&] { return ranking.seasonTitleText->text == Localized("ONL_0014"); }));
    EXPECT_EQ(ranking.PlaceCount(), 0U);
}

TEST_F(SeasonTest, PromotionGamesTakeThePlaceOfTheStreak) {
    using enum BattleResultForZephykApi;
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Rating>().points = 399;
        player.Get<StandIn::Promotion>() = {true, {Win, Draw}};
    });
    const auto& top = GoAndRead<OnlineBattleTop>();
    EXPECT_FALSE(top.streak->Active());
    std::string games;
    for (const Ref<Image>& place : top.promotion->game->GetGameObject().Parent()->GetInChildren<Image>())
        games += place->sprite == top.promotion->wonSprite     ? 'w'
                 : place->sprite == top.promotion->otherSprite ? 'x'
                                                               : '.';
    EXPECT_EQ(games, "wx.");
}

/// The third rank is left for the fourth; the fifth is guarded.
TEST_F(SeasonTest, ABattleTellsHowThePromotionGamesStand) {
    using enum BattleResultForZephykApi;
    using enum PromotionNews::Status;
    struct Case {
        PromotionNews::Status status;
        std::int16_t rank, change;
        std::vector<BattleResultForZephykApi> games;
        std::string tag, text;
    };
    const std::string guarded = OnlineFunction::GetRankName(5);
    const std::vector<Case> cases{
        {Start, 4, 1, {}, "PromotionGameStart", Localized("ONL_0601", {guarded})},
        {Now, 4, 0, {Win}, "PromotionGameState", Localized("ONL_0701", {guarded})},
        {Succeeded, 5, 1, {Win, Win}, "PromotionGameSuccess", guarded},
        {Failed, 4, 0, {Lose, Lose}, "PromotionGameFailure", Localized("ONL_0901")},
    };
    for (const auto& [status, rank, change, games, tag, text] : cases) {
        GetResultRatingBattleResponse result;
        result.afterRank = rank;
        result.rankDelta = change;
        result.promotionBattleStatus = std::uint8_t(status);
        result.promotionBattleWltab = games;
        SceneRoot::Instance()->StartCoroutine(PromotionNews::TellResult(result));
        const auto& dialog = Screen<DialogBase>();
        EXPECT_EQ(dialog.SceneTag(), tag);
        EXPECT_TRUE(game.Shows(text)) << tag;
        Tap(*dialog.buttons[0], 1);
    }
}

TEST_F(SeasonTest, GamesThatEndedWithoutAResultAreToldOnTheWayIn) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Promotion>() = {.isRunning = true, .results = {}}; });
    GoAndRead<OnlineBattleTop>();
    game.PressBackKey(1);
    Change([](StandIn::Player& player) { player.Get<StandIn::Promotion>() = {}; });
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    const auto& news = Screen<OnlineResultDialog>();
    EXPECT_EQ(news.SceneTag(), "PromotionGameFailure");
    Tap(*news.buttons[0]);
    EXPECT_FALSE(Screen<OnlineBattleTop>().promotion->GetGameObject().Active());
}

/// The next battle would take the place of the last one, and its victory with it.
TEST_F(SeasonTest, NobodyFightsUnwarnedBeforeTheServerHasNotedHisLastBattle) {
    constexpr std::uint16_t REPORT = GetResultRatingBattleRequest::CmdId;
    Saved::Online& record = Saves().onlineData;
    record.SetSession({.sessionKey = {"rated"}});
    game.world.servers.agent.SetOrder(REPORT, {.status = StatusCode::ERROR_USER_BATTLE_DATA_NOT_FOUND, .times = 2});
    Tap(*GoAndRead<OnlineBattleTop>().rateButton);
    Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows(Localized("ONL_0023")));
    EXPECT_TRUE(record.ExistsSession());
    Tap(*Screen<CommonDialog>().buttonLeft);
    Tap(*Screen<OnlineBattleTop>().rateButton); // now the server says that it has forgotten it
    Screen<Select6_3>();
    EXPECT_FALSE(record.ExistsSession());
}

TEST_F(SeasonTest, TheTopLeadsToAllThatBelongsToItAndBack) {
    const auto isShown = [](const std::string& tag) { return [tag] { return CurrentSceneTag() == tag; }; };
    constexpr std::array WAYS{std::pair{&OnlineBattleTop::seasonDetailButton, OnlineBattleSeasonInfo::TAG},
                              std::pair{&OnlineBattleTop::rankingButton, OnlineRankingTop::TAG},
                              std::pair{&OnlineBattleTop::exchangeButton, ExchangeShopSelect::TAG}};
    GoAndRead<OnlineBattleTop>();
    for (const auto& [way, tag] : WAYS) {
        Tap(*(Screen<OnlineBattleTop>().*way), 1);
        ASSERT_TRUE(game.RunUntil(isShown(tag))) << tag;
        game.RunSeconds(1);
        game.PressBackKey(1);
        ASSERT_TRUE(game.RunUntil(isShown(OnlineBattleTop::TAG))) << "from " << tag;
    }
    const auto& party = *Screen<OnlineBattleTop>().party;
    Tap(*party.GetGameObject().GetInChildren<NvStoryDetailPartyNode>().front()->changeButton, 1);
    Screen<CharacterSelect>();
    game.PressBackKey(1);
    Screen<OnlineBattleTop>();
}

TEST_F(SeasonTest, EachRankHasItsRewardWhateverTheServerSays) {
    const auto ranks = std::int32_t(rating_battle_rank::data().size());
    ClientRequest::RatingTopInfo(false);
    ASSERT_TRUE(game.RunUntil([] { return Player().onlineData.topInfo.seasonId != 0; }));
    Player().onlineData.topInfo.seasonReward = {{ranks, OnlineSeasonRewardItem::OPEN_END, {{1, 0, 50}}},
                                                {1, ranks, {{1, 0, 5}}}};
    auto& season = Go<OnlineBattleSeasonInfo>();
    const auto rows = season.rewardItem->GetGameObject().Parent()->GetInChildren<OnlineSeasonRewardItem>();
    ASSERT_EQ(rows.size(), std::size_t(ranks));
    EXPECT_TRUE(game.Shows("50"));
    Tap(*season.tabButton->tabButtons[1]);
    WritePicture();
    EXPECT_TRUE(game.Shows(Localized("ONL_0103", {2, 10})));
    Tap(*season.tabButton->tabButtons[2]);
    WritePicture();
    EXPECT_TRUE(game.Shows(Localized("ONL_0108", {5})));
}

TEST_F(SeasonTest, RewardsOfTheLastSeasonLeadBackToItsRanking) {
    ClientRequest::RatingTopInfo(false);
    ASSERT_TRUE(game.RunUntil([] { return Player().onlineData.topInfo.prevRank != 0; }));
    const std::int32_t rank = Player().onlineData.topInfo.prevRank;
    Tap(*Go<OnlineRankingTop>().pastButton, 1);
    const std::string season = Screen<OnlineRankingTop>().seasonTitleText->text;
    Tap(*Screen<OnlineRankingTop>().seasonDetailButton, 1);
    const auto& rewards = Screen<OnlineBattleSeasonInfo>();
    EXPECT_EQ(rewards.seasonTitleText->text, season);
    EXPECT_FALSE(rewards.tabButton->tabButtons[2]->GetGameObject().Active()) << "its favourites are forgotten";
    game.PressBackKey(1);
    EXPECT_EQ(Screen<OnlineRankingTop>().seasonTitleText->text, season);
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    Screen<OnlineBattleSeasonRewardDialog>(); // he has still to hear of his own
    EXPECT_TRUE(game.Shows(OnlineFunction::GetRankName(rank)));
}

TEST_F(SeasonTest, WhoLedInPastSeasonsIsLookedAtAndStillThereOnTheWayBack) {
    Tap(*Go<OnlineRankingTop>().successiveButton, 1);
    auto& past = Screen<OnlineRankingSuccessive>();
    past.rankingList->SetAnchoredPosition(-past.rankingList->ItemDistance() * 10);
    game.RunSeconds(0.5);
    const float position = past.rankingList->AnchoredPosition();
    int seen = past.rankingList->CurrentItemNo() + 2;
    const auto row = [&]() -> auto& { return Entry<OnlineRankingSuccessiveItem>(*past.rankingList, seen); };
    seen += row().season->GetGameObject().Active();
    const std::string name = row().player->nameText->text, points = row().scoreText->text;
    Tap(*row().button, 1);
    const auto& leader = Screen<OnlinePlayerBattleStatus>();
    EXPECT_EQ(leader.nameText->text, name);
    EXPECT_EQ(leader.rpText->text, points) << "as he stood in that season";
    game.PressBackKey(1);
    EXPECT_EQ(&Screen<OnlineRankingSuccessive>(), &past);
    EXPECT_EQ(past.rankingList->AnchoredPosition(), position);
    EXPECT_EQ(row().player->nameText->text, name);
    const Ref<OnlineRankingSuccessive> kept = &past;
    game.PressBackKey(1);
    Screen<OnlineRankingTop>();
    game.RunSeconds(1);
    EXPECT_FALSE(kept) << "nobody comes back to it";
}

}
