#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/EventGroup.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/items/ItemGetFunction.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"
#include "support/client/DataBase.hpp"

namespace {

using namespace Zephyk::Api;

class StoryScreenTest : public ScreenTest {
protected:
    StoryScreenTest() {
        using namespace std::chrono;
        const auto noon = sys_days(2026y / December / 23) + 12h; // some trainings are closed on Wednesdays
        Change([&](StandIn::Player&) {
            game.world.servers.world.clockAhead = duration_cast<milliseconds>(noon - system_clock::now());
        });
        Download();
        Player().tutorialData = {.state = Mirror::Tutorial::State::FinishedAll, .flags = {{"tutorial_002", true}}};
    }

    /// The top screen, once it has told what is new.
    StoryTop& GoToTop(std::int32_t storyTopId) {
        TapTo(StoryTop::TAG, Free([=] { dynamic_cast<StoryTop&>(*ActiveScene()).Setup(storyTopId); }));
        if (!std::exchange(isTold, true))
            Tap(*Screen<CommonDialog>().buttonCenter);
        return Screen<StoryTop>();
    }

    StoryList& GoToBattles() {
        Tap(*GoToTop(StoryTopId::Gold).bannerButton);
        StoryList& list = Screen<StoryList>();
        Tap(*list.AreaItems()[0]->button, 1);
        return Screen<StoryList>();
    }

    /// Also for the server: each of its replies tells the time.
    void PassAnHour() {
        constexpr std::chrono::hours HOUR{1};
        Change([&](StandIn::Player&) { game.world.servers.world.clockAhead += HOUR; });
        TimeFunction::SetServerTime(TimeFunction::NowUnixTime() + std::chrono::milliseconds(HOUR).count());
    }

    /// In place of the battle itself.
    void Win(std::int32_t storyMasterId) {
        const auto finish = [](std::int32_t id) -> Routine {
            co_yield ClientRequest::PlayStoryBattle({.storyId = id,
                                                     .sallyCharacter1Id = 1,
                                                     .sallyCharacter2Id = -1,
                                                     .sallyCharacter3Id = -1,
                                                     .specialItemId = -1,
                                                     .manyTimesStamina = 1,
                                                     .nonce = NewNonce()},
                                                    false, -1);
            co_yield ClientRequest::GetResultStoryBattle({.battleResultKbn = 1,
                                                          .challengeDetailIdField = 111,
                                                          .sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                                          .nonce = NewNonce() + 1});
        };
        SceneRoot::Instance()->StartCoroutine(finish(storyMasterId));
        ASSERT_TRUE(game.RunUntil([&] { return StoryFunction::IsClear(storyMasterId); }));
        game.RunSeconds(1);
    }

    bool isTold = false;

    static std::ptrdiff_t CountShown(const StoryList& list) {
        return std::ranges::count_if(list.BattleItems(), [](const auto& row) { return row->GetGameObject().Active(); });
    }
};

TEST_F(StoryScreenTest, LeadsFromTheTopToABattleAndBackToItsList) {
    const StoryList& list = GoToBattles();
    EXPECT_EQ(CountShown(list), 1) << "the others come one by one";
    Tap(*list.difficultyButton);
    EXPECT_TRUE(game.Shows(Localized("STR_0901", {StoryFunction::GetDifficultyName(DifficultyType::Hard)})));
    Tap(*Screen<CommonDialog>().buttonCenter);
    const ItemIcon& reward = *list.BattleItems()[0]->rewardImages[0]->GetGameObject().GetInChildren<ItemIcon>().front();
    finger.Press(reward.GetGameObject());
    game.RunSeconds(1);
    WritePicture();
    EXPECT_TRUE(game.Shows(ItemParameter::GetItemName(reward.Type(), reward.Id()))) << "it is held";
    finger.Release();
    EXPECT_EQ(&Screen<StoryList>(), &list) << "nothing was tapped";
    Tap(*list.BattleItems()[0]->button);
    StoryDetail& detail = Screen<StoryDetail>();
    EXPECT_TRUE(game.Shows(StoryFunction::GetClearConditionName(StoryMasterId::Tutorial2)));
    Tap(*detail.tabButton->tabButtons[1]);
    Screen<StoryDetail>();
    Tap(*detail.tabButton->tabButtons[2]);
    Screen<StoryDetail>();
    EXPECT_TRUE(game.Shows(StoryFunction::GetChallengeInfos(StoryMasterId::Tutorial2)[0].message));

    EXPECT_TRUE(detail.demoCheckMarkObject->Active()) << "what belongs to a new battle is told";
    Tap(*detail.demoButton);
    Tap(*dynamic_cast<NvStoryDetailPartyNode&>(detail.party->List->GetCurrentItem()).changeButton);
    Screen<CharacterSelect>();
    game.PressBackKey();
    EXPECT_FALSE(Screen<StoryDetail>().demoCheckMarkObject->Active()) << "as the player wants it";
    EXPECT_TRUE(game.Shows(StoryFunction::GetBattleName(StoryMasterId::Tutorial2)));
    Win(StoryMasterId::Tutorial2);
    game.PressBackKey();
    const StoryList& again = Screen<StoryList>();
    EXPECT_EQ(&again, &list) << "the player's place is kept";
    EXPECT_TRUE(again.IsBattleList());
    EXPECT_EQ(CountShown(again), 2);
    game.PressBackKey();
    EXPECT_FALSE(Screen<StoryList>().IsBattleList());
    game.PressBackKey();
    Screen<StoryTop>(); // only new places are news
}

TEST_F(StoryScreenTest, TheLastVictoryInAPlaceShowsTheNextOne) {
    const auto progress = [this] { return std::stoi(GoToTop(StoryTopId::Gold).clearItems[0]->percentText->text); };
    const int before = progress();
    const StoryList& list = GoToBattles();
    const auto entries = StoryEntries::Of(StoryType::Episode, StoryTopId::Gold);
    const std::int32_t place = entries->Areas(DifficultyType::Normal)[0].key;
    while (list.IsBattleList()) {
        const std::vector<StoryBattleEntry> battles = entries->Battles(place, DifficultyType::Normal);
        const auto next = std::ranges::find(battles, false, &StoryBattleEntry::isClear);
        ASSERT_NE(next, battles.end());
        Win(next->storyMasterId);
        BattleExit::Go(next->storyMasterId);
        game.RunSeconds(1);
        Screen<StoryList>();
    }
    EXPECT_GT(list.AreaItems().size(), 1U);
    Tap(*list.AreaItems()[0]->button);
    BattleExit::Go(entries->Battles(place, DifficultyType::Normal)[0].storyMasterId); // fought once more
    game.RunSeconds(1);
    EXPECT_TRUE(Screen<StoryList>().IsBattleList());
    isTold = false; // of the new place
    EXPECT_GT(progress(), before);
}

TEST_F(StoryScreenTest, TheExchangeLeadsBackToThePageThatThePlayerCameFrom) {
    StoryTop& top = GoToTop(StoryTopId::Gold);
    top.pages->scrollRect->OnClickRight();
    game.RunSeconds(1);
    const std::int32_t page = top.CurrentTopId();
    ASSERT_NE(page, StoryTopId::Gold);
    top.OnClickTrade();
    game.RunSeconds(3);
    ReadGuide();
    Screen<ExchangeShopListAll>();
    game.PressBackKey(1);
    EXPECT_EQ(Screen<StoryTop>().CurrentTopId(), page);
}

TEST_F(StoryScreenTest, OnlyWhatIsMasteredCanBeSkipped) {
    Tap(*GoToBattles().BattleItems()[0]->button);
    Screen<StoryDetail>().OnSkipButtonPressed();
    Tap(*Screen<CommonDialog>().buttonCenter);
    Win(StoryMasterId::Tutorial2);
    Screen<StoryDetail>().OnSkipButtonPressed();
    const std::int32_t battles = game.world.servers.agent.Received(PlayStoryBattleRequest::CmdId);
    Tap(*Screen<ItemConfirmationDialog>().noButton);
    Screen<StoryDetail>();
    EXPECT_EQ(game.world.servers.agent.Received(PlayStoryBattleRequest::CmdId), battles);
}

TEST_F(StoryScreenTest, AnEmptyPartyIsFilledFirst) {
    Tap(*GoToBattles().BattleItems()[0]->button);
    Player().party.activePartyIndex = 1;
    Tap(*Screen<StoryDetail>().startButton);
    Tap(*Screen<CommonDialog>().buttonRight);
    Screen<CharacterSelect>();
}

TEST_F(StoryScreenTest, TrainingThatWasOpenedForDewdropsClosesBehindThePlayer) {
    Tap(*GoToTop(StoryTopId::Gold).trainButton);
    const StoryList& list = Screen<StoryList>();
    const auto isClosed = [](const auto& row) { return row->locked->Active(); };
    const auto closed = std::ranges::find_if(list.AreaItems(), isClosed);
    ASSERT_NE(closed, list.AreaItems().end());
    EXPECT_NE((*closed)->trainImage->sprite, list.AreaItems()[0]->trainImage->sprite) << "each brings something else";
    const std::int32_t stones = Player().item.Stones();
    Tap(*(*closed)->openButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    ASSERT_TRUE(game.RunUntil([&] { return std::ranges::none_of(list.AreaItems(), isClosed); }));
    EXPECT_LT(Player().item.Stones(), stones);

    Screen<StoryList>();
    Tap(*(*closed)->button);
    ASSERT_TRUE(game.RunUntil([&] { return list.IsBattleList(); }));
    Screen<StoryList>();
    Tap(*list.BattleItems()[0]->button);
    Screen<StoryDetail>();
    PassAnHour();
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([&] { return !list.IsBattleList(); }));
    EXPECT_TRUE(std::ranges::any_of(list.AreaItems(), isClosed));
}

TEST_F(StoryScreenTest, ATrainingThatClosesMeanwhileIsntEntered) {
    Tap(*GoToTop(StoryTopId::Gold).trainButton);
    const StoryList& list = Screen<StoryList>();
    const auto closed = std::ranges::find_if(list.AreaItems(), [](const auto& row) { return row->locked->Active(); });
    ASSERT_NE(closed, list.AreaItems().end());
    Tap(*(*closed)->openButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    ASSERT_TRUE(game.RunUntil([&] { return !(*closed)->locked->Active(); }));
    Screen<StoryList>();
    const std::string name = (*closed)->titleText->text;
    Tap(*(*closed)->button);
    ASSERT_TRUE(game.RunUntil([&] { return list.IsBattleList(); }));
    Screen<StoryList>();
    const TextExpansion& heading = *GeneralRoot::Instance()->GetUISceneTitle()->titleText;
    EXPECT_EQ(heading.text, name);
    PassAnHour();
    Tap(*list.BattleItems()[0]->button);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("STR_0208")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_FALSE(Screen<StoryList>().IsBattleList());
    EXPECT_NE(heading.text, name);
}

TEST_F(StoryScreenTest, TheLastPlayOfABonusTrainingLeadsToWhereMoreCanBeBought) {
    constexpr std::int32_t BATTLE = 50030100;
    BattleExit::Go(BATTLE);
    Tap(*Screen<CommonDialog>().buttonCenter); // it has closed meanwhile
    EXPECT_FALSE(Screen<StoryList>().IsBattleList());

    ChangeRows<StoryGroup>(+[](story_train_group& training) { training.play_timing = "0"; }); // always open
    ChangeRows<StoryGroup>(+[](story_train& battle) { battle.init_times = 0; });
    BattleExit::Go(BATTLE);
    const StoryList& list = Screen<StoryList>();
    ASSERT_TRUE(list.IsBattleList());
    Tap(*list.BattleItems()[0]->button);
    Tap(*Screen<ItemConfirmationDialog>().noButton);
    game.PressBackKey();
    EXPECT_EQ(std::ranges::count_if(Screen<StoryList>().AreaItems(),
                                    [](const auto& row) { return row->GetGameObject().Active(); }),
              2)
        << "only who comes from there sees it";
}

TEST_F(StoryScreenTest, TheScreenThatWantsThePlayerBackIsForgottenOnceHeGoesElsewhere) {
    constexpr std::int32_t BATTLE = 10100400;
    const auto battle = story_master::GetData(BATTLE);
    const auto lackSomething = [&] {
        Go<CharacterTop>();
        ItemGetFunction::JumpScene(battle, {.scene_name = CharacterTop::TAG});
        Screen<StoryDetail>();
    };
    lackSomething();
    Go<CharacterSelect>();
    game.PressBackKey();
    Screen<StoryDetail>();
    game.PressBackKey();
    Screen<CharacterTop>();

    lackSomething();
    game.GoTo("Home");
    BattleExit::Go(BATTLE); // as a mission leads there
    Screen<StoryList>();
}

TEST_F(StoryScreenTest, OnlyPointsOpenTheLastStageOfARankingEvent) {
    ChangeRows<StoryGroup>(+[](story_master& battle) { battle.story_unlock_id = 1; });
    Player().rankEventData.groupId = 1;
    for (const bool isFull : {false, true}) {
        Player().rankEventData.exPoint = isFull ? RankEventFunction::GetExPointMax() : 0;
        const auto stages =
            StoryEntries::Of(StoryType::RankEvent, StoryTopId::RankEvent)->Battles(-1, DifficultyType::Normal);
        EXPECT_EQ(std::ranges::count(stages, 50001004, &StoryBattleEntry::storyMasterId), isFull);
    }
    ChangeRows<RankEventGroup>(+[](ranking_event_stages& stage) { stage.story_master_id++; });
    EXPECT_TRUE(
        StoryEntries::Of(StoryType::RankEvent, StoryTopId::RankEvent)->Battles(-1, DifficultyType::Normal).empty())
        << "the tables lack its battle";
}

TEST_F(StoryScreenTest, ABattleShowsAllThatItBringsAndHasNoEmptyPage) {
    ChangeRows<StoryGroup>(+[](story_item_drop& drop) {
        drop.story_drop_item7_item_category = drop.story_drop_item8_item_category =
            drop.story_drop_item9_item_category = master::ItemCategory::GENERIC_MATERIAL;
        drop.story_drop_item7_id = 1;
        drop.story_drop_item8_id = 2;
        drop.story_drop_item9_id = 3;
    });
    ChangeRows<StoryGroup>(+[](story_challenge_master& row) { row.challenge2_id = -1; }); // it has only two
    const auto open = [this](StoryType type, std::int32_t id) -> StoryDetail& {
        TapTo<StoryDetail>([=](StoryDetail& detail) {
            detail.Setup(type, StoryFunction::GetStoryTopId(id), id, DifficultyType::Normal);
        });
        return Screen<StoryDetail>();
    };
    const StoryDetail& battle = open(StoryType::Episode, 10100400);
    Tap(*battle.tabButton->tabButtons[1]);
    WritePicture();
    const ScrollRect& view = *battle.pages[1]->GetInChildren<ScrollRect>().front();
    EXPECT_LT(view.VisiblePart(Axis::Vertical), 0.8f);
    finger.Press(Finger::CenterOf(view.GetGameObject()));
    finger.MoveBy({0, 300});
    finger.Release();
    game.RunSeconds(1);
    WritePicture();
    EXPECT_NEAR(view.NormalizedPosition(Axis::Vertical), 0, 0.01f) << "the last ones are seen";
    Tap(*battle.tabButton->tabButtons[2]);
    WritePicture();
    EXPECT_FALSE(battle.challengeItems[1]->GetGameObject().Active());

    Player().rankEventData.groupId = 1;
    const StoryDetail& stage = open(StoryType::RankEvent, 50001000);
    EXPECT_FALSE(stage.tabButton->tabButtons[2]->GetGameObject().Active()) << "it has no challenges";
    EXPECT_TRUE(stage.exGauge->exGaugeObj->Active());
}

TEST_F(StoryScreenTest, TheListIsUpToDateWhereverThePlayerComesFrom) {
    const StoryList& list = GoToBattles();
    ASSERT_EQ(CountShown(list), 1);
    Go<CharacterTop>();
    Win(StoryMasterId::Tutorial2);
    TapTo("StoryList");
    EXPECT_EQ(&Screen<StoryList>(), &list);
    EXPECT_EQ(CountShown(list), 2);
}

TEST_F(StoryScreenTest, EachBattleLeadsBackToItsList) {
    for (const auto& [battle, tag] : {std::pair{std::int32_t(StoryMasterId::Tutorial2), "StoryList"},
                                      {std::int32_t(StoryMasterId::Instruction_02), "SimpleStoryList"},
                                      {50010100, "StoryList"}}) {
        BattleExit::Go(battle);
        EXPECT_TRUE(Screen<StoryList>().IsBattleList() || std::string(tag) == "SimpleStoryList") << battle;
        EXPECT_EQ(CurrentSceneTag(), tag) << battle;
    }
}

TEST_F(StoryScreenTest, ADialogThatOpensMeanwhileDoesntKeepThePlayerInHisBattle) {
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("STR_0208"); });
    BattleExit::Go(StoryMasterId::Tutorial2);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<StoryList>();
}

TEST_F(StoryScreenTest, EventsAndLessonsHaveTheirLists) {
    ChangeRows<EventGroup>(+[](event_buff_master& campaign) { campaign.event_buff_gamemode_param1 = -1; }); // for all
    Tap(*GoToTop(StoryTopId::Event).bannerButton);
    Tap(*Screen<StoryList>().AreaItems()[0]->button, 1);
    EXPECT_EQ(CountShown(Screen<StoryList>()), 1);
    Tap(*GoToTop(StoryTopId::Event).tutorialButton);
    const StoryList& lessons = Screen<StoryList>();
    EXPECT_EQ(lessons.BattleItems().size(), 7U);
    lessons.battleView->SetNormalizedPosition(Axis::Vertical, 0);
    game.Run(1);
    Tap(*lessons.BattleItems()[6]->button);
    const StoryDetail& lesson = Screen<StoryDetail>();
    EXPECT_FALSE(lessons.campaign->GetGameObject().Active() || lesson.campaign->GetGameObject().Active())
        << "none makes a lesson bring more";
    const auto& party = dynamic_cast<const NvStoryDetailPartyNode&>(lesson.party->List->GetCurrentItem());
    EXPECT_FALSE(party.changeButton->GetGameObject().Active()) << "a lesson brings its own";
    EXPECT_NE(party.TotalPower->text, "0");
    game.PressBackKey();
    EXPECT_EQ(Screen<StoryList>().battleView->NormalizedPosition(Axis::Vertical), 0) << "it is where it was";
    game.PressBackKey();
    EXPECT_EQ(Screen<StoryTop>().CurrentTopId(), StoryTopId::Gold) << "nothing is won but the first battle";
}

TEST_F(StoryScreenTest, AMissionLeadsToItsBattle) {
    constexpr std::int32_t STORY_DETAIL = 21, FIRST_BATTLE = 10100400;
    MissionFunction::SceneJump(STORY_DETAIL, FIRST_BATTLE);
    EXPECT_TRUE(Screen<StoryList>().IsBattleList());
}

}
