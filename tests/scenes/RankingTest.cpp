#include "ScreenTest.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "scenes/equipment/PartyEquipDetailDialog.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "standin/agent/Neighbours.hpp"

namespace {

class RankingTest : public ScreenTest {
protected:
    RankingTest() {
        const auto lock = game.world.servers.world.Lock();
        StandIn::AddRivals(game.world.servers.world);
    }

    /// The button behind the last place.
    void AskForMore(OnlineRankingTop& ranking) {
        const int last = int(ranking.PlaceCount());
        ranking.rankingList->SetAnchoredPosition(-ranking.rankingList->ItemDistance() * float(last - 4));
        game.RunSeconds(0.5);
        WritePicture();
        Tap(*Entry<RankingRow>(*ranking.rankingList, last).nextButton, 1);
        Screen<OnlineRankingTop>();
    }
};

TEST_F(RankingTest, PagesFollowEachOtherToTheLastPlace) {
    auto& ranking = Go<OnlineRankingTop>();
    std::size_t before = 0;
    for (; ranking.HasNextPage(); AskForMore(ranking)) {
        EXPECT_GT(ranking.PlaceCount(), std::exchange(before, ranking.PlaceCount()));
        ASSERT_LT(before, OnlineRankingTop::TOP_RUNKING_MAX);
    }
    const auto lock = game.world.servers.world.Lock();
    EXPECT_EQ(ranking.PlaceCount(), game.world.servers.world.Players().size());
}

TEST_F(RankingTest, OneVictoryPassesTheRivalAboveThePlayer) {
    constexpr std::int32_t VICTORY = 30;
    auto& ranking = Go<OnlineRankingTop>();
    Tap(*ranking.tabButton->tabButtons[1]);
    WritePicture();
    const auto points = [&](int index) {
        return std::stoi(Entry<RankingRow>(*ranking.rankingList, index).scoreText->text);
    };
    int own = ranking.rankingList->CurrentItemNo();
    while (Entry<RankingRow>(*ranking.rankingList, own).player->nameText->text != "Nadia")
        ASSERT_LT(++own, int(ranking.PlaceCount()));
    EXPECT_LE(points(own - 1) - points(own), VICTORY);
}

TEST_F(RankingTest, LastSeasonAlsoShowsThePlayerAmongThoseNextToHim) {
    Tap(*Go<OnlineRankingTop>().pastButton, 1);
    auto& last = Screen<OnlineRankingTop>();
    Tap(*last.tabButton->tabButtons[1]);
    const std::string own = "Nadia";
    EXPECT_TRUE(game.Shows(own));
    EXPECT_LT(last.PlaceCount(), 12U);
    EXPECT_FALSE(last.HasNextPage());
    game.PressBackKey(1);
    EXPECT_TRUE(Screen<OnlineRankingTop>().HasNextPage());
    EXPECT_FALSE(game.ShowsNow(own)) << "he isn't among the first";
}

TEST_F(RankingTest, LastSeasonSaysWhetherThePlayerHadNoPlaceOrItStillCounts) {
    using Zephyk::Api::StatusCode;
    const auto own = [&]() -> std::string {
        Tap(*Go<OnlineRankingTop>().pastButton, 1);
        auto& last = Screen<OnlineRankingTop>();
        Tap(*last.tabButton->tabButtons[1]);
        return last.noneText->GetGameObject().Active() ? last.noneText->text : "";
    };
    Change([](StandIn::Player& player) { player.Get<StandIn::Rating>().finished.clear(); });
    EXPECT_EQ(own(), Localized("RAN_0102"));
    game.world.servers.agent.SetOrder(Zephyk::Api::GetPrevPlayerRankingRequest::CmdId,
                                      {.status = StatusCode::ERROR_RANKING_AGGREGATE_UNFINISHED});
    EXPECT_EQ(own(), Localized("RAN_0002"));
}

TEST_F(RankingTest, WhoeverWasLookedAtIsStillThereOnTheWayBack) {
    auto& ranking = Go<OnlineRankingTop>();
    AskForMore(ranking);
    const std::size_t places = ranking.PlaceCount();
    const float position = ranking.rankingList->AnchoredPosition();
    const int seen = ranking.rankingList->CurrentItemNo() + 3;
    Tap(*Entry<RankingRow>(*ranking.rankingList, seen).button, 1);
    const auto& player = Screen<OnlinePlayerBattleStatus>();
    const std::string name = player.nameText->text;
    Tap(*player.equipButton, 1);
    Screen<PartyEquipDetailDialog>();
    game.PressBackKey(1);
    Tap(*Screen<OnlinePlayerBattleStatus>().friendButton, 1);
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    EXPECT_EQ(Screen<OnlinePlayerBattleStatus>().friendButtonText->text, Localized("FRI_0008"));

    game.PressBackKey(1);
    EXPECT_EQ(&Screen<OnlineRankingTop>(), &ranking);
    EXPECT_EQ(ranking.PlaceCount(), places);
    const auto& tabs = ranking.tabButton->tabButtons;
    EXPECT_NE(tabs[0]->image->color.b, tabs[1]->image->color.b) << "one of them is chosen";
    EXPECT_EQ(ranking.rankingList->AnchoredPosition(), position);
    EXPECT_EQ(Entry<RankingRow>(*ranking.rankingList, seen).player->nameText->text, name);
    Tap(*Entry<RankingRow>(*ranking.rankingList, seen).button, 1);
    Screen<OnlinePlayerBattleStatus>();
    const Ref<OnlineRankingTop> kept = &ranking;
    game.GoTo("Home");
    game.RunSeconds(1);
    EXPECT_FALSE(kept) << "it was kept for the way back only";
}

TEST_F(RankingTest, AMissingPageEndsTheListAndLeavesWhatIsThere) {
    auto& ranking = Go<OnlineRankingTop>();
    const std::size_t before = ranking.PlaceCount();
    game.world.servers.agent.SetOrder(Zephyk::Api::GetTopRankingRequest::CmdId,
                                      {.status = Zephyk::Api::StatusCode::ERROR_RANKING_NO_ENTRY});
    AskForMore(ranking);
    EXPECT_EQ(ranking.PlaceCount(), before);
    EXPECT_FALSE(ranking.HasNextPage());
}

}
