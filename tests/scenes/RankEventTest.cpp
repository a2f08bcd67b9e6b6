#include "ScreenTest.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/events/RankEventBoostCharacterList.hpp"
#include "scenes/events/RankEventExAnnouceDialog.hpp"
#include "scenes/events/RankEventPartyEquipDetail.hpp"
#include "scenes/events/RankEventPointRewardList.hpp"
#include "scenes/events/RankEventRankRewardDialog.hpp"
#include "scenes/events/RankEventRankRewardList.hpp"
#include "scenes/events/RankEventRanking.hpp"
#include "scenes/events/RankEventTop.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/util/Utility.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/RankingEvent.hpp"

using namespace Zephyk::Api;

namespace {

/// A player who fights in the storm, among all the others.
class RankEventTest : public ScreenTest {
protected:
    RankEventTest() {
        {
            StandIn::World& world = game.world.servers.world;
            const auto lock = world.Lock();
            const std::int64_t today = StandIn::GameDay(world.Now());
            if (StandIn::RankingEvent::MondayOf(today) == today) // yesterday belongs to the event before
                world.clockAhead += std::chrono::hours(24);
            StandIn::AddRivals(world);
            Event() = {};
        }
        Download();
    }

    /// Whoever calls it holds the world's lock.
    StandIn::RankingEvent& Event() {
        return StandIn::RankingEvent::Of(game.world.servers.world.GetPlayer(StandInWorld::UID));
    }
    /// The points of a day; 0 is today.
    void Score(std::int64_t daysAgo, std::int64_t points) {
        const auto lock = game.world.servers.world.Lock();
        const std::int64_t now = game.world.servers.world.Now();
        Event().scores[StandIn::GameDay(now) - daysAgo] = points;
    }

    static bool IsShown(const std::string& tag) { return CurrentSceneTag() == tag; }
    static void Enter() { RankEventFunction::ChangeSceneRankEventTop(); }

    static std::string Points(std::int64_t number) { return Localized("RKE_0202", {Utility::NumberText(number)}); }

    void Refuse(std::uint16_t command, std::int16_t status) {
        game.world.servers.agent.SetOrder(command, {.status = status});
    }
};

TEST_F(RankEventTest, TheEventLeadsToAllThatBelongsToItAndBack) {
    Score(0, 12'345);
    const auto open = [this](const ButtonExpansion& way) { Tap(way, 1); };
    Enter();
    open(*Screen<RankEventTop>().battleButton);
    EXPECT_EQ(Screen<StoryList>().GetStoryType(), StoryType::RankEvent);
    game.PressBackKey();
    EXPECT_TRUE(game.Shows(Points(12'345)));
    open(*Screen<RankEventTop>().organizationButton);
    Screen<CharacterSelect>();
    game.PressBackKey();
    open(*Screen<RankEventTop>().rewardButton);
    open(*Screen<RankEventPointRewardList>().missionButton);
    Screen<MissionList>();
    game.PressBackKey();
    open(*Screen<RankEventPointRewardList>().rankRewardButton);
    const auto& places = Screen<RankEventRankRewardList>();
    EXPECT_TRUE(game.Shows(Localized("ONL_0103", {"2", "3"})));
    Tap(*places.tabButton->tabButtons[1]);
    WritePicture();
    EXPECT_TRUE(game.Shows(Localized("ONL_0103", {"2", "10"}))) << "today's";
    game.PressBackKey();
    Screen<RankEventPointRewardList>();
    game.PressBackKey();
    Screen<RankEventTop>();
    game.PressBackKey();
    EXPECT_TRUE(IsShown("Home"));
}

TEST_F(RankEventTest, IsShownAndToldToWhoeverEntersItFirst) {
    Player().rankEventData.groupId = 1;
    Enter();
    EXPECT_TRUE(game.RunUntil([] { return IsShown("DemoProduction"); }));
    TestGame::TellErrorAfter("NovirStoryDemo");
    EXPECT_TRUE(game.RunUntil([] { return IsShown("NovirStoryDemo"); }));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<RankEventTop>();
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([] { return IsShown("Home"); }));
    Enter();
    bool isShownAgain = false;
    EXPECT_TRUE(game.RunUntil([&] {
        isShownAgain |= IsShown("DemoProduction");
        return IsShown(RankEventTop::TAG);
    }));
    EXPECT_FALSE(isShownAgain);
}

TEST_F(RankEventTest, TheStoryLeadsThere) {
    Enter();
    Screen<RankEventTop>();
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    ASSERT_TRUE(ChangeTo(StoryTop::TAG));
    Tap(*Screen<CommonDialog>().buttonCenter); // new stories
    Tap(*Screen<StoryTop>().rankEventButton, 1);
    Screen<TutorialGuideDialog>(); // at the first visit
    ReadGuide();
    Screen<RankEventTop>();
    EXPECT_FALSE(WayBack::Instance()->Knows(StoryTop::TAG)) << "the way back leads home";
}

TEST_F(RankEventTest, TheLastPlacesArePaidOnTheWayInAndOnlyOnce) {
    Score(7, 31'400);
    Score(1, 7'850);
    Enter();
    for (const char* const title : {"RKE_0313", "RKE_0314"}) {
        const auto& dialog = Screen<RankEventRankRewardDialog>();
        EXPECT_EQ(dialog.dialogTitle->text, Localized(title));
        EXPECT_NE(dialog.rankingText->text, Localized("PRM_1000"));
        Tap(*dialog.buttons[0]);
    }
    Screen<RankEventTop>();
    game.PressBackKey();
    EXPECT_TRUE(IsShown("Home"));
    Enter();
    Screen<RankEventTop>();
}

/// The title would come between him and his reward.
TEST_F(RankEventTest, ANewDayBeginsBeforeYesterdayIsPaid) {
    const ICommand today = ClientRequest::CheckNewDay({.nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !today->KeepWaiting(); }));
    Score(0, 7'850);
    Change([this](StandIn::Player&) { game.world.servers.world.clockAhead += std::chrono::hours(24); });
    Enter();
    EXPECT_TRUE(game.Shows(Localized("GEN_1100")));
    EXPECT_EQ(game.world.servers.agent.Received(GetRankingEventRankingRewardRequest::CmdId), 0);
}

TEST_F(RankEventTest, PointsArePaidOneByOneAndAllAtOnce) {
    Score(0, 12'345);
    Enter();
    Tap(*Screen<RankEventTop>().rewardButton, 1);
    auto& list = Screen<RankEventPointRewardList>();
    const std::size_t all = list.Rewards().size();
    const auto open = std::size_t(std::ranges::count_if(list.Rewards(), &PointRewardInfo::IsArchive));
    ASSERT_GT(open, 2U);
    ASSERT_LT(open, all);
    LoseReply(GetRankingEventTotalScoreRewardRequest::CmdId);
    Tap(*Entry<RankEventPointRewardListNode>(*list.scrollList, 1).getRewardButton);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    EXPECT_EQ(Screen<RankEventPointRewardList>().Rewards().size(), all - 1);
    Tap(*list.getAllRewardButton);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    Screen<RankEventPointRewardList>();
    EXPECT_EQ(list.Rewards().size(), all - open);
    const auto lock = game.world.servers.world.Lock();
    EXPECT_EQ(Event().received.size(), open);
}

TEST_F(RankEventTest, AnEventThatIsOverLeadsHome) {
    for (const std::int16_t status :
         {StatusCode::ERROR_NO_CURRENT_RANKING_EVENT, StatusCode::ERROR_MAINTENANCE_RANKINGEVENT}) {
        Refuse(GetRankingEventInfoRequest::CmdId, status);
        Enter();
        Tap(*Screen<CommonDialog>().buttonCenter, 1);
        EXPECT_TRUE(game.RunUntil([] { return IsShown("Home"); })) << status;
    }
}

TEST_F(RankEventTest, RankingsAreReadPageByPage) {
    Score(0, 12'345);
    Score(1, 7'850);
    Change([](StandIn::Player& player) {
        player.Get<StandIn::RankingEvent>().bestScore = 7'000;
        player.Get<StandIn::RankingEvent>().KeepParty(player, 0);
    });
    Enter();
    Tap(*Screen<RankEventRankRewardDialog>().buttons[0]);
    Tap(*Screen<RankEventTop>().rankingButton, 1);
    auto& ranking = Screen<RankEventRanking>();
    EXPECT_TRUE(game.Shows(Points(20'195)));
    const std::size_t first = ranking.PlaceCount();
    ranking.rankingList->SetAnchoredPosition(-ranking.rankingList->ItemDistance() * float(first - 3));
    game.RunSeconds(0.5);
    Tap(*Entry<RankingRow>(*ranking.rankingList, int(first)).nextButton, 1);
    EXPECT_GT(ranking.PlaceCount(), first);

    Tap(*ranking.tabButtonGroup->tabButtons[1], 1);
    Screen<RankEventRanking>(); // once it is read
    Tap(*ranking.dateSwitchButton, 1);
    Screen<RankEventRanking>();
    EXPECT_TRUE(game.Shows(Points(7'850))) << "yesterday";
    Tap(*ranking.dateSwitchButton, 1);
    Screen<RankEventRanking>();
    Tap(*ranking.tabButtonGroup->tabButtons[2], 1);
    Screen<RankEventRanking>();
    const auto& best = Entry<RankEventRankingMaxScoreListItem>(*ranking.maxScoreList, 0);
    EXPECT_EQ(best.scoreText->text, Points(7'000)) << "the player's own";
    Tap(*best.button, 1);
    const auto& party = Screen<RankEventPartyEquipDetail>();
    EXPECT_EQ(party.maxScoreText->text, Points(7'000));
    EXPECT_EQ(party.nodeArray[0]->EquipField->alpha, 1);
    Tap(*GeneralRoot::Instance()->GetUIBackButton()->button, 1);
    EXPECT_TRUE(Screen<RankEventRanking>().maxScoreRankRoot->Active());
}

TEST_F(RankEventTest, TheSlowAnswerOfATabNeverFillsTheNextOne) {
    Score(0, 12'345);
    auto& ranking = Go<RankEventRanking>();
    game.world.servers.agent.SetOrder(GetRankingEventTopRankingRequest::CmdId,
                                      {.delay = std::chrono::milliseconds(300)});
    ranking.OnTabButtonPressed(1);
    ranking.OnTabButtonPressed(2); // by a second finger
    ASSERT_TRUE(game.RunUntil([&] { return ranking.maxScoreRankRoot->Active(); }));
    game.RunSeconds(1);
    EXPECT_EQ(ranking.PlaceCount(), 5U);
    EXPECT_FALSE(ranking.scoreRankRoot->Active());
}

TEST_F(RankEventTest, FriendsOfTheStormAreShownWithWhatTheyAreWorth) {
    Enter();
    Tap(*Screen<RankEventTop>().specialCharactersButton, 1);
    const auto& friends = Screen<RankEventBoostCharacterList>();
    ASSERT_GT(friends.Characters().size(), 2U);
    EXPECT_TRUE(game.Shows(Localized("RKE_0600", {50})));
    Tap(*friends.Characters()[2]->itemButton, 1);
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), 11);
    game.PressBackKey();
    Screen<RankEventBoostCharacterList>();
}

TEST_F(RankEventTest, TheAnnouncementGoesByItself) {
    Enter();
    Screen<RankEventTop>();
    ASSERT_TRUE(OpenDialog(RankEventExAnnouceDialog::TAG));
    ASSERT_TRUE(game.RunUntil([] { return IsShown(RankEventExAnnouceDialog::TAG); }));
    game.PressBackKey(0.4); // too early
    EXPECT_TRUE(IsShown(RankEventExAnnouceDialog::TAG));
    WritePicture();
    game.RunSeconds(2.5);
    Screen<RankEventTop>();
}

/// The next storm begins on a Monday, with a new day of the game.
class RankEventEndTest : public RankEventTest {
protected:
    using Milliseconds = std::chrono::milliseconds;
    static constexpr Milliseconds SHORTLY{5000};

    RankEventEndTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            StandIn::World& world = game.world.servers.world;
            const std::int64_t monday = StandIn::RankingEvent::MondayOf(StandIn::GameDay(world.Now())) + 7;
            world.clockAhead += Milliseconds(StandIn::BeginOfDay(monday) - world.Now()) - SHORTLY;
        }
        ClientRequest::CheckNewDay({.nonce = 1});
        game.RunUntil([] { return Player().login.LastLoginCheckTime() > 0; });
        Score(0, 12'345);
        Enter();
    }

    void PassTheEnd() {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.clockAhead += SHORTLY;
    }

    void ExpectTheTitle() {
        ASSERT_TRUE(game.Shows(Localized("GEN_1100")));
        Tap(*Screen<CommonDialog>().buttonCenter);
        EXPECT_TRUE(game.RunUntil([] { return IsShown("InitialLoad"); }));
    }
};

TEST_F(RankEventEndTest, TheCountDownLeadsToTheNewDay) {
    Screen<RankEventTop>();
    PassTheEnd();
    ClientRequest::GetNotificationStatus(); // which tells the time
    ExpectTheTitle();
}

TEST_F(RankEventEndTest, RewardsOfTheLastEventCantBeTaken) {
    Tap(*Screen<RankEventTop>().rewardButton, 1);
    const auto& list = Screen<RankEventPointRewardList>();
    PassTheEnd();
    Tap(*list.getAllRewardButton, 1);
    EXPECT_TRUE(game.Shows(Localized("RKE_0310")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    ExpectTheTitle();
    const auto lock = game.world.servers.world.Lock();
    EXPECT_TRUE(Event().received.empty());
}

TEST_F(RankEventEndTest, ARankingOfYesterdayIsNotTakenForTodays) {
    Tap(*Screen<RankEventTop>().rankingButton, 1);
    const auto& ranking = Screen<RankEventRanking>();
    PassTheEnd();
    Tap(*ranking.tabButtonGroup->tabButtons[1]);
    ExpectTheTitle();
}

}
