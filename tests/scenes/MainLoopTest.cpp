#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/StoryGroup.hpp"
#include "engine/sound/Sound.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/ToggleButtonViewManager.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterLvupDone.hpp"
#include "scenes/characters/CharacterLvupScene.hpp"
#include "scenes/characters/CharacterSkillLvupScene.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "scenes/events/RankEventExAnnouceDialog.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"
#include "support/client/DataBase.hpp"

namespace {

/// What the game is about, in one go and by touch alone: home, story, battle, and back for the next one. `ROUNDS=20`
/// plays that many.
class MainLoopTest : public ScreenTest {
protected:
    MainLoopTest() : ScreenTest(SmallGame::Screens::Real) {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll; // which the start asks for
    }

    StoryList& GoToFirstArea() {
        Tap(*Screen<Home>().ways[0].button);
        Tap(*Screen<CommonDialog>().buttonCenter); // all of the story is news
        StoryTop& top = Screen<StoryTop>();
        for (std::size_t page = 0; page < story_top::data().size() && top.CurrentTopId() != StoryTopId::Gold; page++)
            Tap(game.Find("StoryTop/sceneObject/pages/rightButton").GetTransform(), 1);
        Tap(*top.bannerButton);
        Tap(*Screen<StoryList>().AreaItems()[0]->button, 1);
        return Screen<StoryList>();
    }

    Select6_3& SetOut(const StoryDetail& detail) {
        Tap(*detail.startButton);
        const Ref<SceneBase> question = PiledScene();
        if (dynamic_cast<ItemConfirmationDialog*>(question.Get())) // the party may be too weak
            Tap(*Screen<ItemConfirmationDialog>().yesButton);
        return Screen<Select6_3>();
    }

    static bool IsShown(const std::string& tag) { return CurrentSceneTag() == tag; }

    void LearnOfTheEvent() {
        RankEventFunction::GetRankingEventInfo();
        ASSERT_TRUE(game.RunUntil([] { return Player().rankEventData.status == StandIn::RankingEvent::OPEN; }));
    }

    /// Each blow fells an enemy, and none of theirs the player's: who wins is no matter of luck.
    static void FavourPlayer() {
        const BattleManager& battle = *BattleManager::Instance();
        for (const auto& [side, health] : {std::pair(&battle.enemyTeam, 1), {&battle.playerTeam, 1'000'000}})
            for (VariableCharacterStatus& fighter : (*side)->status->variableCharaStatus)
                if (!fighter.IsDead()) {
                    fighter.maxHealth = std::max(fighter.maxHealth, health);
                    fighter.SetHealth(health, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
                }
    }

    /// Also under a dialog that has opened over it.
    static bool HasResult() { return ActiveScene() && ActiveScene()->SceneTag() == BattleResultStory::TAG; }

    /// Any skill that there are cosmos for, turn by turn. Guides are read.
    void FightByHand() {
        ASSERT_TRUE(Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
        FavourPlayer();
        constexpr int MOST = 600; // half a second each
        for (int time = 0; time < MOST && !HasResult(); time++) {
            WritePicture();
            const bool mayChoose = time % 2 == 0 && MainSkillViewManager::IsExist();
            const auto skill = std::size_t(time / 2 % 3);
            finger.Press(
                mayChoose ? Finger::CenterOf(MainSkillViewManager::Instance()->chargeSkillDesc[skill]->GetGameObject())
                          : Vector2{540, 1100});
            finger.Release();
            game.RunSeconds(0.5);
        }
        ASSERT_TRUE(HasResult());
    }

    /// The computer fights for the player.
    void Fight() {
        ASSERT_TRUE(Lasts([] {
            return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase;
        }));
        WritePicture();
        if (!BattleManager::Instance()->isAutoPlay)
            Tap(*ToggleButtonViewManager::Instance()->autoPlay.button);
        ASSERT_TRUE(Lasts([] { return IsShown(BattleResultStory::TAG); }));
    }

    /// Reads all that the result tells, and closes what friends have to say.
    void ReadResult() {
        constexpr int MOST = 120; // seconds
        for (int time = 0; time < MOST; time++) {
            if (time % 4 == 3)
                WritePicture();
            if (const Ref<SceneBase> over = PiledScene(); over && over->SceneTag() != NovirStoryDemo::TAG) {
                told.insert(over->SceneTag());
                game.PressBackKey(0.1);
            }
            const auto* const result = dynamic_cast<BattleResultStory*>(ActiveScene().Get());
            if (!result)
                return;
            Vector2 place{540, 960};
            for (const Ref<ButtonExpansion>& button : {result->nextButton, result->retryButton})
                if (button->GetGameObject().ActiveInHierarchy())
                    place = Finger::CenterOf(button->GetGameObject());
            finger.Press(place);
            finger.Release();
            game.RunSeconds(1);
        }
    }

    std::set<std::string> told; // over the results

    static std::size_t Rounds() {
        const char* const wanted = std::getenv("ROUNDS");
        return wanted ? std::size_t(std::atoi(wanted)) : BATTLES;
    }
    /// Nobody waits for stamina here.
    void Rest() {
        Change([](StandIn::Player& player) { player.Get<StandIn::Stamina>() = {}; });
        Download();
        game.RunSeconds(0.5); // the loading sign stays a little longer
    }

    static constexpr std::size_t BATTLES = 3; // of the first area, which has more

    static std::size_t CountShown(const StoryList& list) {
        return std::size_t(
            std::ranges::count_if(list.BattleItems(), [](const auto& row) { return row->GetGameObject().Active(); }));
    }
};

TEST_F(MainLoopTest, LeadsFromHomeThroughThreeBattlesOfTheFirstArea) {
    StoryList& list = GoToFirstArea();
    for (std::size_t round = 0; round < Rounds(); round++) {
        const std::size_t battle = round % BATTLES;
        if (round >= BATTLES)
            Rest();
        const std::int64_t stamina = Player().common.stamina.GetCurrentStaminaValue();
        const std::int64_t coins = game.world.Get<StandIn::Items>().zeny;
        ASSERT_EQ(CountShown(list), std::min(round, BATTLES) + 1) << "one victory opens the next battle";
        Tap(*list.BattleItems()[battle]->button);
        StoryDetail& detail = Screen<StoryDetail>();
        const std::int32_t id = NvTmpData::Instance()->storyData.storyMasterId;
        SetOut(detail);
        game.PressBackKey(); // the battle is still the one that is looked at
        Select6_3& team = SetOut(Screen<StoryDetail>());
        for (const std::size_t slot : {0, 1, 2})
            Tap(*team.party[slot]->mTapIcon->Button);
        Tap(*team.nextButton);
        WritePicture();
        Fight();
        ReadResult();
        ASSERT_EQ(&Screen<StoryList>(), &list) << "the player's place is kept";
        EXPECT_TRUE(list.IsBattleList());
        EXPECT_TRUE(StoryFunction::IsClear(id));

        const StandIn::Story story = game.world.Get<StandIn::Story>();
        EXPECT_TRUE(story.battles.contains(id)) << "the server has booked it";
        EXPECT_GT(game.world.Get<StandIn::Items>().zeny, coins);
        EXPECT_FALSE(game.world.Get<StandIn::Missions>().progress.empty());
        EXPECT_EQ(Player().item.Zeny(), game.world.Get<StandIn::Items>().zeny);
        const std::int64_t left = Player().common.stamina.GetCurrentStaminaValue(); // some may be back already
        EXPECT_GE(left, stamina - story_master::GetData(id)->consumption_stamina);
        if (round < BATTLES) // the client hears of a rest only with the battle
            EXPECT_LT(left, stamina);
        EXPECT_FALSE(GeneralRoot::Instance()->GetUIRay()->IsBlocking());
        ASSERT_EQ(game.Log(), std::vector<std::string>{}) << "round " << round;
    }
}

/// What a new player owns opens no panel. A battle brings what is missing, and he is back at the kite with it.
TEST_F(MainLoopTest, AVictoryOpensAPanelThatCountsInTheNextOne) {
    constexpr std::int32_t HERO = 1, PANEL = 1, NEXT_PANEL = 2, GAIN = 3;
    constexpr std::int64_t LEVEL_100 = 130'000; // so that the battle brings no further one
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Characters>() = {};
        StandIn::Characters::AddExperience(player.Get<StandIn::Characters>().owned.front(), LEVEL_100);
        player.Get<StandIn::Items>() = {};
        player.Get<StandIn::Parties>() = {};
    });
    Download();
    const auto healthInBattle = [this](const StoryDetail& detail) {
        Select6_3& team = SetOut(detail);
        for (const std::size_t slot : {0, 1, 2})
            Tap(*team.party[slot]->mTapIcon->Button);
        Tap(*team.nextButton);
        EXPECT_TRUE(Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
        return BattleManager::Instance()->playerTeam->status->variableCharaStatus[0].maxHealth;
    };
    const auto findMaterial = [this](const SoulBoostBoardScene& kite, std::int32_t panel) -> StoryDetail& {
        Tap(*kite.BoostBoard->Panel(panel).PanelButton);
        Tap(*kite.InfoWindow->CostButton);
        Tap(*Screen<ItemCostDialog>().Items()[0]->InfoList[0]->button);
        return Screen<StoryDetail>();
    };
    TapTo<SoulBoostBoardScene>([](SoulBoostBoardScene& scene) { scene.Setting(HERO); });
    game.RunSeconds(2);
    WritePicture();
    EXPECT_TRUE(ReadGuide());
    const std::int32_t before = healthInBattle(findMaterial(Screen<SoulBoostBoardScene>(), PANEL));
    FavourPlayer();
    Fight();
    ReadResult();

    const SoulBoostBoardScene& kite = Screen<SoulBoostBoardScene>();
    EXPECT_EQ(NvBoostTempData::Instance()->CharacterId(), HERO);
    Tap(*kite.BoostBoard->Panel(PANEL).PanelButton);
    Tap(*kite.BoostButton);
    Tap(*Screen<BoostConfirmationDialog>().buttons[1]);
    Tap(*Screen<BoostDoneDialog>().buttons[0]);
    EXPECT_EQ(healthInBattle(findMaterial(Screen<SoulBoostBoardScene>(), NEXT_PANEL)), before + GAIN);
}

TEST_F(MainLoopTest, ABattleIsToldFromItsEntryToItsVictory) {
    constexpr std::int32_t LAST_BATTLE = 10300800;
    ChangeRows<StoryGroup>(+[](story_master& battle) {
        battle.story_battle_start_demo_id = 1230;
        battle.story_battle_end_demo_id = 1210;
    });
    const auto skipScene = [this] {
        ASSERT_TRUE(Lasts([] { return IsOn(NovirStoryDemo::TAG); }));
        game.RunSeconds(1);
        const auto heard = game.GetApplication().GetSound().Sounding();
        EXPECT_EQ(std::ranges::count(heard, "bgm_battle", &SoundingCue::cueSheetName), 0);
        Tap(*Screen<NovirStoryDemo>().skipButton);
    };
    TapTo<Select6_3>([](Select6_3& team) { team.Setup(LAST_BATTLE, 0, true); });
    const Select6_3& team = Screen<Select6_3>();
    for (const std::size_t slot : {0, 1, 2})
        Tap(*team.party[slot]->mTapIcon->Button);
    Tap(*team.nextButton);
    skipScene();
    FavourPlayer();
    BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = true;
    skipScene();
    const auto hears = [this](const char* sheet) {
        return std::ranges::count(game.GetApplication().GetSound().Sounding(), sheet, &SoundingCue::cueSheetName) > 0;
    };
    EXPECT_TRUE(Lasts([&] { return hears("bgm_result_win"); }));
    EXPECT_FALSE(hears("bgm_battle")) << "it doesn't come back";
    ASSERT_TRUE(Lasts([] { return IsShown(DemoProduction::TAG); }));
    EXPECT_TRUE(Lasts([] { return IsShown(BattleResultStory::TAG); }));
}

TEST_F(MainLoopTest, ABannerOfHomeLeadsToItsDraw) {
    constexpr std::int32_t FEATHER = 3; // the screen begins with others
    EventBanner& banners = *Screen<Home>().eventBanner;
    const auto& list = Player().notification.EventBannerList();
    const auto draw = std::ranges::find(list, "GachaTop", [](const auto& one) { return one.actionInfo.Text(); });
    ASSERT_NE(draw, list.end());
    auto banner = *draw;
    banner.actionDetail = std::to_string(FEATHER);
    banners.Setup({banner});
    Tap(banners);
    EXPECT_EQ(Screen<GachaTop>().nameText->text, GashaFunction::GetGashaSeriesName(*gasha_series::GetData(FEATHER)));
}

TEST_F(MainLoopTest, ALessonBringsItsOwnPartyAndMayBeTold) {
    ChangeRows<StoryGroup>(+[](story_master& battle) { battle.before_story_demo_id = 1230; });
    Tap(*Screen<Home>().ways[0].button);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Tap(*Screen<StoryTop>().tutorialButton);
    const StoryList& list = Screen<StoryList>();
    Tap(*list.BattleItems()[0]->button);
    Tap(*Screen<StoryDetail>().startButton);
    Tap(*Screen<NovirStoryDemo>().skipButton);
    Select6_3& team = Screen<Select6_3>();
    Tap(*team.chosen[0]->Button);
    EXPECT_TRUE(team.chosen[0]->GetGameObject().Active()) << "nobody can be sent away";
    Tap(*team.nextButton);
    FightByHand();
    ReadResult();
    EXPECT_EQ(&Screen<StoryList>(), &list);
}

/// The party is stronger for more stamina, and each victory leads towards the event's hardest stage.
TEST_F(MainLoopTest, ARankingEventIsFoughtForPointsAndAgain) {
    constexpr std::int32_t THIRD_STAGE = 50001002;
    Change([](StandIn::Player& player) { player.Get<StandIn::RankingEvent>().exPoints = 18; });
    LearnOfTheEvent();
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryType::RankEvent, StoryFunction::GetStoryTopId(THIRD_STAGE), THIRD_STAGE,
                     DifficultyType::Normal);
    });
    const std::int32_t stamina = Player().common.stamina.GetCurrentStaminaValue();
    Select6_3& team = SetOut(Screen<StoryDetail>());
    Tap(*team.useStaminaButton);
    Tap(*Screen<CommonDialog>().buttonCenter); // first somebody has to be chosen
    for (const std::size_t slot : {0, 1, 2})
        Tap(*team.party[slot]->mTapIcon->Button);
    WritePicture();
    Tap(*team.useStaminaButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    FightByHand();
    EXPECT_EQ(Player().common.stamina.GetCurrentStaminaValue(),
              stamina - 3 * story_master::GetData(THIRD_STAGE)->consumption_stamina);
    ReadResult();
    Screen<StoryDetail>();
    EXPECT_GE(Player().rankEventData.exPoint, RankEventFunction::GetExPointMax());
    EXPECT_TRUE(told.contains(RankEventExAnnouceDialog::TAG));
    EXPECT_EQ(NvTmpData::Instance()->storyData.storyMasterId, THIRD_STAGE);
}

TEST_F(MainLoopTest, AnEventsItemTakesThePlaceOfStaminaAndMakesThePartyStronger) {
    constexpr std::int32_t STAGE = 50001002, ITEM = 1;
    const auto owned = [ITEM](StandIn::Player& player) -> std::int32_t& {
        return player.Get<StandIn::Items>().counts[{master::ItemCategory::EVENT_SPECIAL_ITEM, ITEM}];
    };
    Change([&](StandIn::Player& player) {
        player.Get<StandIn::RankingEvent>().status = StandIn::RankingEvent::OPEN;
        owned(player) = 2;
    });
    Download();
    LearnOfTheEvent();
    TapTo<Select6_3>([](Select6_3& team) { team.Setup(STAGE, 0, false); });
    const Select6_3& team = Screen<Select6_3>();
    for (const std::size_t slot : {0, 1, 2})
        Tap(*team.party[slot]->mTapIcon->Button);
    const std::int32_t stamina = Player().common.stamina.GetCurrentStaminaValue();
    Tap(*team.useItemButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    ASSERT_TRUE(Lasts([] {
        return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase;
    }));
    WritePicture();
    const TeamManager& side = *BattleManager::Instance()->playerTeam;
    EXPECT_GE(side.status->Buff(side.activeCharaIndex, Btl::Condition::AttackRate), 40);
    EXPECT_EQ(Player().common.stamina.GetCurrentStaminaValue(), stamina);
    EXPECT_EQ(StoryFunction::GetStoryBoostItemNum(STAGE), 1);
    Change([&](StandIn::Player& player) { EXPECT_EQ(owned(player), 1); });
}

/// Else the back key would be held by the lesson.
TEST_F(MainLoopTest, NothingIsLeftOfABattleThatIsLeftWhileItLoads) {
    constexpr std::int32_t LESSON = 1050;
    SceneRoot::Instance()->StartCoroutine(
        BeforeBattleLoad::Begin(MakeStorySetting(*story_master::GetData(LESSON), {})));
    ASSERT_TRUE(game.RunUntil([] { return BattleManager::IsExist(); }));
    SceneRoot::Instance()->ForceHomeBack();
    Screen<Home>();
    EXPECT_FALSE(BattleManager::IsExist());
}
/// He makes a friend stronger on the way to the next battle, where he finds her so.
TEST_F(MainLoopTest, WhatANewPlayerWinsIsFeltInTheNextBattle) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Characters>() = {};
        player.Get<StandIn::Items>() = {};
        player.Get<StandIn::Parties>() = {};
    });
    Download();
    constexpr auto SKILL = CosmoType::B; // the first area brings what it takes
    const auto fight = [this](const StoryDetail& detail) {
        const Select6_3& team = SetOut(detail);
        for (const std::size_t slot : {0, 1, 2})
            Tap(*team.party[slot]->mTapIcon->Button);
        Tap(*team.nextButton);
        EXPECT_TRUE(Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
        const VariableCharacterStatus seen = BattleManager::Instance()->playerTeam->status->variableCharaStatus[0];
        FavourPlayer();
        Fight();
        ReadResult();
        return seen;
    };
    const StoryList& list = GoToFirstArea();
    Tap(*list.BattleItems()[0]->button);
    const VariableCharacterStatus before = fight(Screen<StoryDetail>());
    Screen<StoryList>();
    Tap(*list.BattleItems()[1]->button);

    const StoryDetail& detail = Screen<StoryDetail>();
    const auto& party = dynamic_cast<NvStoryDetailPartyNode&>(detail.party->List->GetCurrentItem());
    Tap(*party.IconArray[0]->mTapIcon->Button);
    const CharacterDetailed& page = Screen<CharacterDetailed>();
    Tap(*page.NomalObject->level.button, 1);
    EXPECT_TRUE(ReadGuide());
    const auto& books = Screen<CharacterLvupScene>();
    finger.Hold(Entry<CharacterLvupItemListNode>(*books.IconList, 0).AddButton->GetGameObject(), 2);
    Tap(*books.LvUpButton);
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterLvupScene>();
    game.PressBackKey();
    Tap(*Screen<CharacterDetailed>().NomalObject->skill.button, 1);
    EXPECT_TRUE(ReadGuide());
    Tap(*Screen<CharacterSkillLvupScene>().SkillNodes()[std::size_t(SKILL)]->LvupButton);
    Tap(*Screen<CharacterSkillLvupConfirmation>().buttons[1]);
    Tap(*Screen<CharacterLvupDone>().buttons[0]);
    Screen<CharacterSkillLvupScene>();
    game.PressBackKey();
    Screen<CharacterDetailed>();
    game.PressBackKey();

    const VariableCharacterStatus after = fight(Screen<StoryDetail>());
    Screen<StoryList>();
    EXPECT_GE(after.level, before.level + 5);
    EXPECT_GT(after.maxHealth, before.maxHealth);
    EXPECT_GT(after.GetChageSkillStatus(SKILL).table[0].power, before.GetChageSkillStatus(SKILL).table[0].power);
}

}
