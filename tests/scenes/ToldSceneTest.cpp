#include "ScreenTest.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "content/Tales.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/text/Utf8.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/demo/StoryDemoBackLogManager.hpp"
#include "scenes/demo/StoryDemoCutinBase.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/StoryDemoToBeContinued.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/menu/MenuListScene.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "support/client/DataBase.hpp"

#include <random>

namespace {

constexpr std::int32_t BEFORE_THE_FIRST_BATTLE = 10100410, REHEARSAL = 900;

class ToldSceneTest : public ScreenTest {
protected:
    NovirStoryDemo& Tell(std::int32_t id) {
        isOver = false;
        StoryFunction::OpenStoryDemo(id, Free([this] { isOver = true; }));
        return Screen<NovirStoryDemo>();
    }
    /// Written for one test, with what the rehearsal has loaded.
    NovirStoryDemo& TellThis(const std::string& text) {
        const Content content(CONTENT_FOLDER);
        NovirStoryDemo& scene = Tell(REHEARSAL);
        scene.Engine().ReadScenario(ReadTale(TaleWords(content), "1", text).book);
        scene.Engine().BeginScenario();
        return scene;
    }
    bool Waits(const NovirStoryDemo& scene) {
        return game.RunUntil([&] { return scene.Engine().IsWaitingForInput(); });
    }
    /// In large steps, since a player needs minutes.
    void RunFast(int steps) {
        for (int step = 0; step < steps && !isOver; step++)
            game.GetApplication().Step(0.25);
    }
    void TapAnywhere() {
        finger.Press({540, 500});
        finger.Release();
    }
    /// The screen below has its own; whoever tells leaves nothing else.
    std::vector<std::string> Heard() {
        std::vector<std::string> heard;
        for (const SoundingCue& cue : game.GetApplication().GetSound().Sounding())
            if (cue.cueSheetName.ends_with("_story") || cue.cueSheetName.starts_with("bgs_") ||
                cue.cueSheetName.starts_with("vo_"))
                heard.push_back(cue.cueSheetName + ' ' + std::to_string(cue.cueId));
        return heard;
    }

    bool isOver = false;
};

TEST_F(ToldSceneTest, IsReadLineByLineOrSkippedAndThenTheGameGoesOn) {
    constexpr std::int32_t UNWRITTEN = 99;
    isFailureWanted = true;
    game.Speak(Language::English);
    StoryFunction::OpenStoryDemo(UNWRITTEN, Free([this] { isOver = true; }));
    EXPECT_TRUE(game.RunUntil([this] { return isOver; }));
    EXPECT_EQ(game.Log().size(), 2U); // both tell of what isn't there

    const NovirStoryDemo& scene = Tell(BEFORE_THE_FIRST_BATTLE);
    for (const char* const line : {"There is a door in the meadow. No house. Just the door.", "I saw it first!"}) {
        EXPECT_TRUE(game.RunUntil([&] { return scene.Engine().IsWaitingForInput(); }));
        EXPECT_TRUE(game.Shows(line));
        EXPECT_EQ(scene.Engine().exchange("localize", scene.Engine().Page().text), line);
        TapAnywhere();
    }
    EXPECT_FALSE(isOver);
    Tap(*scene.skipButton, 2);
    EXPECT_TRUE(isOver);
    EXPECT_EQ(game.Log().size(), 2U);
}

TEST_F(ToldSceneTest, EachIsToldToItsEndAndFitsIntoItsWindows) {
    for (const std::string& name : Content(CONTENT_FOLDER).NamesIn("tales")) {
        NovirStoryDemo& scene = Tell(std::stoi(name));
        for (const AdvRow& row : ScreenHolders::Instance()->storyDemoHolder->GetAssetScenario(std::stoi(name))->book) {
            if (row.command != AdvRow::TEXT)
                continue;
            std::string kind = row.Get("Arg2", "Default");
            if (kind.starts_with("#SHAKE#"))
                kind = kind == "#SHAKE#" ? "Default" : kind.substr(7);
            Text& window = *scene.manager->starter->GetMessageWindow(kind)->text;
            for (const auto& [language, text] : scene.Engine().language.texts.at(row.Get("Text"))) {
                window.text = text;
                EXPECT_LE(window.WantedSize(Axis::Vertical).preferred, window.GetTransform().Size().y)
                    << name << ": " << text;
            }
        }
        scene.SetAutoMessage(5);
        RunFast(3000);
        EXPECT_TRUE(isOver) << name;
        game.RunSeconds(0.5);
        ASSERT_EQ(game.Log(), std::vector<std::string>{}) << name;
    }
}

TEST_F(ToldSceneTest, LeavesNothingBehindWhereverThePlayerSkips) {
    Tap(*Tell(REHEARSAL).skipButton, 2); // what stays for the next one has come
    const auto count = [this] { return game.GetApplication().FindAll<Transform>(true).size(); };
    const std::size_t objects = count();
    bool wasRead = false;
    for (int steps = 4; !wasRead; steps += 11) {
        const Ref<NovirStoryDemo> scene = &Tell(REHEARSAL);
        scene->Engine().config.isAuto = true;
        RunFast(steps);
        EXPECT_TRUE(game.RunUntil([&] { // a film may just be loading
            wasRead = !scene || scene->Engine().IsEndScenario();
            return wasRead || scene->IsUsable();
        }));
        if (!wasRead)
            Tap(*scene->skipButton, 0.1);
        game.RunSeconds(1.1); // the place fades for a second
        EXPECT_EQ(Heard(), std::vector<std::string>{}) << steps;
        EXPECT_EQ(count(), objects) << steps;
    }
}

TEST_F(ToldSceneTest, HushedMusicGoesOnWithTheNextScreen) {
    constexpr std::int32_t HUSHES = 10100440;
    const auto music = [this] {
        std::vector<std::string> heard;
        for (const SoundingCue& cue : game.GetApplication().GetSound().Sounding())
            if (cue.cueSheetName.starts_with("bgm_") && !cue.cueSheetName.ends_with("_story"))
                heard.push_back(cue.cueSheetName);
        return heard;
    };
    for (const auto& [next, itsMusic] :
         {std::pair(Home::TAG, "bgm_home"), std::pair(StoryTop::TAG, "bgm_mode_senki")}) {
        MainDemoPlay::Play(HUSHES, Free([next] { TapTo(next); }));
        const NovirStoryDemo& scene = Screen<NovirStoryDemo>();
        ASSERT_TRUE(Waits(scene));
        game.RunSeconds(2);
        Tap(*scene.skipButton, 0);
        EXPECT_TRUE(game.RunUntil([&] {
            const bool isThere = ActiveScene() && ActiveScene()->SceneTag() == next;
            EXPECT_TRUE(isThere || music().empty()) << "a scrap on the way to " << next;
            return isThere;
        }));
        game.RunSeconds(2);
        EXPECT_EQ(music(), std::vector<std::string>{itsMusic});
    }
}

TEST_F(ToldSceneTest, BringsItsFilmsAndTheirStagesBeforeItBegins) {
    bool isLoaded = false;
    StoryFunction::CreateStoryDemo(BEFORE_THE_FIRST_BATTLE, Free([&] { isLoaded = true; }));
    ASSERT_TRUE(game.RunUntil([&] { return isLoaded; }));
    const DemoHolder& films = *ScreenHolders::Instance()->demoHolder;
    const BattleHolder& stages = *AssetHolderRoot::Instance()->battleHolder;
    const auto film = films.GetAsset(10);
    ASSERT_TRUE(film);
    EXPECT_TRUE(stages.GetStageAsset(film->stageDataName));
    EXPECT_TRUE(game.GetApplication().GetSound().HasCueSheet(film->seCueSheet));
    StoryFunction::DisposeStoryDemo();
    EXPECT_FALSE(films.GetAsset(10) || stages.GetStageAsset(film->stageDataName)) << "nor keeps them";
}

/// Where nobody fights, a place needs no row.
TEST_F(ToldSceneTest, TellsPlacesWithoutRowsApart) {
    ChangeRows<CommonGroup>(+[](stage_master& row) { row.battle_stage_asset_name = "st_arena"; });
    const Ref<BattleHolder> stages = AssetHolderRoot::Instance()->battleHolder;
    for (const char* const name : {"st_harbour", "st_meadow"}) {
        stages->AddStageAsset(name, {});
        EXPECT_TRUE(game.RunUntil([&] { return stages->GetStageAsset(name) != nullptr; }));
        EXPECT_EQ(stages->GetStageAsset(name)->stageName, name);
    }
}

TEST_F(ToldSceneTest, ThePlaceStillSoundsWhenTheMusicStops) {
    const NovirStoryDemo& scene =
        TellThis("> stage st_arena\n> place st_harbour\n> music calm\n> sound foghorn 7\n> silence\n: Knock. Knock.");
    EXPECT_TRUE(game.RunUntil([this] {
        const std::vector<std::string> heard = Heard();
        return !heard.empty() && std::ranges::count(heard, "bgm_story 0") == 0;
    }));
    EXPECT_EQ(std::ranges::count(Heard(), "bgs_harbour 0"), 1);
    EXPECT_FALSE(scene.manager->place->shown->GetGameObject().Active()) << "nor is the last place seen any more";
}

TEST_F(ToldSceneTest, OnlyTheVoiceOfALineHoldsIt) {
    const NovirStoryDemo& scene = TellThis("Gil: Honk.");
    EXPECT_TRUE(game.RunUntil([&] {
        if (scene.Engine().ShownPart() == 1)
            scene.manager->sounds->PlayVoice("chr_0001_aki", "25"); // as the log does
        return scene.Engine().IsWaitingForInput();
    }));
}

TEST_F(ToldSceneTest, NewsWithMusicGoOn) {
    EXPECT_TRUE(Waits(TellThis("> news merry\n: Knock. Knock.")));
}

TEST_F(ToldSceneTest, PeopleAndPanelsMoveAsWritten) {
    const NovirStoryDemo& scene = TellThis("> enter aki middle\n"
                                           "> closer aki \"x=-1 y=1\"\n"
                                           "> TweenGui Arg1=Aki Arg2=ScaleTo \"Arg3=2 time=0.1\" WaitType=NoWait\n"
                                           "> TweenGui Arg1=Aki Arg2=MoveTo \"Arg3=x=100 time=0.1\"\n"
                                           "> panel add post bottle\n"
                                           "> panel play post-Mask Shake 0.3 x=90 Linear PingPong\n"
                                           "> wait 0.1\n"
                                           "> panel play post-Mask Shake 0.3 x=10\n"
                                           ": Knock. Knock.");
    ASSERT_TRUE(Waits(scene));
    const auto& aki = *scene.manager->graphics->Find<AdvGraphicObjectCharacter>("chr_0001_aki");
    EXPECT_EQ(aki.GetTransform().anchoredPosition.x, 100);
    EXPECT_EQ(aki.GetTransform().localScale.x, 2);
    const Vector3 size = aki.figure->GetTransform().localScale;
    EXPECT_TRUE(size.x < 0 && size.y > 0) << "mirrored, and not upside down";
    const auto& post = *scene.manager->graphics->Find<StoryDemoCutinBase>("post");
    EXPECT_NEAR(post.maskTransform->anchoredPosition.x, 0, 0.01f);
}

TEST_F(ToldSceneTest, OnlyTheNamedPictureOfAPanelChanges) {
    const NovirStoryDemo& scene = TellThis("> panel add post letter\n"
                                           "> panel add post bottle 1\n"
                                           "> panel play post Fade 0 0.5\n"
                                           "> panel play post-Mask Shake 0 x=90\n"
                                           "> panel set post Anchor True\n"
                                           "> panel set post Anchor perhaps\n"
                                           "> panel set post CellSize \"x=300 y=200\" then=NoWait\n"
                                           "> panel play post-Image0 Position 0 y=20\n"
                                           "> panel play post-Image1 ColorTo 0.1 #FF0000FF\n"
                                           ": Knock. Knock.");
    const auto post = [&] { return scene.manager->graphics->Find<StoryDemoCutinBase>("post"); };
    EXPECT_TRUE(game.RunUntil([&] { return post() && post()->maskTransform->anchoredPosition.x > 1; }));
    ASSERT_TRUE(Waits(scene));
    const Image &letter = post()->cutinImages[0]->CutinImage(), &bottle = post()->cutinImages[1]->CutinImage();
    EXPECT_EQ(letter.GetTransform().LocalPosition().y, 20);
    EXPECT_EQ(bottle.GetTransform().LocalPosition().y, (bottle.GetTransform().Size().y - 200) / 2) << "at the bottom";
    EXPECT_EQ(letter.color, (Color{1, 1, 1, 0.5f}));
    EXPECT_EQ(bottle.color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(post()->frameImage->color, Color());
}

TEST_F(ToldSceneTest, TheWindowShakesAndRestsInItsPlace) {
    const NovirStoryDemo& scene = TellThis("> shake\n: Knock. Knock.");
    ASSERT_TRUE(Waits(scene));
    game.RunSeconds(0.2);
    const Vector3 place = scene.manager->windowController->GetTransform().anchoredPosition,
                  window = scene.manager->starter->windowPlace->GetTransform().anchoredPosition;
    for (const float off : {place.x, place.y, window.x, window.y - 56})
        EXPECT_NEAR(off, 0, 0.01f);
}

TEST_F(ToldSceneTest, AWriterPlacesTheWindowOrLeavesItOut) {
    const NovirStoryDemo& scene = TellThis("> set window_position_y 120\n> bare\n: Knock. Knock.");
    ASSERT_TRUE(Waits(scene));
    game.RunSeconds(0.3);
    EXPECT_NEAR(scene.manager->windowController->GetTransform().anchoredPosition.y, 120, 0.01f);
    EXPECT_TRUE(scene.manager->starter->GetMessageWindow("Transparent")->GetGameObject().Active());
}

TEST_F(ToldSceneTest, JapaneseIsGivenItsOwnTime) {
    game.Speak(Language::Japanese);
    NovirStoryDemo& scene = TellThis("Aki: There is a door in the meadow. No house. Just the door.\n: Knock. Knock.");
    scene.Engine().config.isAuto = true;
    const auto said = [&] { return scene.Engine().BackLog().size(); };
    ASSERT_TRUE(game.RunUntil([&] { return said() == 1; }));
    const auto letters = float(CountUtf16Units(scene.Engine().BackLog().front().text));
    constexpr float READ_AND_REREAD = 1 / 24.0f + 0.09f; // seconds a letter
    game.RunSeconds(1 + letters * READ_AND_REREAD);
    EXPECT_EQ(said(), 1U);
    game.RunSeconds(0.5);
    EXPECT_EQ(said(), 2U);
}

TEST_F(ToldSceneTest, TheClosingCardIsHeldByAFingerAndItsPictureStaysWhileTheSceneCloses) {
    const Ref<NovirStoryDemo> scene = &TellThis("> place st_meadow\n> enter aki middle\n> to be continued time=0.5");
    const auto card = [&] { return scene->manager->graphics->Find<StoryDemoToBeContinued>("ToBeContinued"); };
    ASSERT_TRUE(game.RunUntil([&] { return card() != nullptr; }));
    game.Run(2);
    finger.Press({540, 500});
    game.RunSeconds(1);
    const float held = card()->objectTailImage->GetTransform().sizeDelta.x;
    EXPECT_LT(held, 1000);
    finger.Release();
    game.RunSeconds(0.6);
    EXPECT_GT(card()->objectTailImage->GetTransform().sizeDelta.x, held);
    ASSERT_TRUE(game.RunUntil([&] { return scene->Engine().IsEndScenario(); }));
    game.Run(2);
    EXPECT_TRUE(scene && scene->manager->graphics->Find("chr_0001_aki"));
}

TEST_F(ToldSceneTest, TwoQuickTapsOnlyCloseTheLog) {
    const NovirStoryDemo& scene = TellThis(": Knock. Knock.\nGil: Honk.");
    ASSERT_TRUE(Waits(scene));
    Tap(*scene.backLogButton, 1);
    ASSERT_TRUE(scene.backLogManager->IsBackLog());
    TapTwice(scene.backLogManager->GetGameObject().Find("close")->GetTransform(), 1);
    ASSERT_FALSE(isOver);
    EXPECT_FALSE(scene.backLogManager->IsBackLog());
}

TEST_F(ToldSceneTest, PointsAtAControlOfTheScreenBelowUntilItIsUsed) {
    const auto& menu = Go<OtherMenuScene>();
    const std::string path =
        std::string(OtherMenuScene::TAG) + '/' + menu.titleButton->GetGameObject().PathFrom(menu.GetGameObject());
    const UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    const std::string lesson = "> until OtherMenuScene\n> point at " + path;
    const NovirStoryDemo& looking = TellThis(lesson + "\n: Knock. Knock.\nGil: Honk.");
    ASSERT_TRUE(Waits(looking));
    EXPECT_TRUE(mask.IsShow());
    TapAnywhere();
    game.RunSeconds(0.2);
    EXPECT_EQ(looking.Engine().BackLog().size(), 2U) << "he only looks, and reads on";
    Tap(*looking.skipButton, 2);
    EXPECT_TRUE(isOver && !mask.IsShow());

    const NovirStoryDemo& scene = TellThis(lesson + " arrow\n: Knock. Knock.\nGil: Honk.");
    ASSERT_TRUE(game.RunUntil([&] { return mask.IsShow(); }));
    game.RunSeconds(0.1);
    WritePicture();
    TapAnywhere();
    game.RunSeconds(1);
    EXPECT_EQ(scene.Engine().BackLog().size(), 1U) << "nothing else leads on";
    Tap(*menu.titleButton, 1);
    EXPECT_EQ(scene.Engine().BackLog().size(), 2U);
    EXPECT_FALSE(mask.IsShow());
    Screen<CommonDialog>();
    game.PressBackKey(1);
}

TEST_F(ToldSceneTest, DarkensAllBeforeItPointsAtAButtonByAnotherPlace) {
    const auto& menu = Go<OtherMenuScene>();
    const std::string button =
        std::string(OtherMenuScene::TAG) + '/' + menu.titleButton->GetGameObject().PathFrom(menu.GetGameObject());
    const GameObject& label = menu.titleButton->GetGameObject().GetInChildren<TextExpansion>().front()->GetGameObject();
    const std::string place = std::string(OtherMenuScene::TAG) + '/' + label.PathFrom(menu.GetGameObject());
    const NovirStoryDemo& scene =
        TellThis("> Translucent Arg1=On\n: Knock. Knock.\n> Translucent Arg1=On Arg2=Arrow Arg5=" + button +
                 " Text=" + place + "\nGil: Honk.");
    ASSERT_TRUE(Waits(scene));
    const UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    EXPECT_TRUE(mask.IsShow() && menu.DefaultGroup().alpha == 1 && !mask.holeObj->Active());
    TapAnywhere();
    game.RunSeconds(1);
    EXPECT_EQ(Finger::CenterOf(*mask.holeObj), Finger::CenterOf(label));
    Tap(*mask.holeButton, 1);
    Screen<CommonDialog>();
    game.PressBackKey(1);
}

TEST_F(ToldSceneTest, PointsAtAnythingThroughAHole) {
    const auto& menu = Go<OtherMenuScene>();
    const GameObject& label = menu.titleButton->GetGameObject().GetInChildren<TextExpansion>().front()->GetGameObject();
    const std::string path = std::string(OtherMenuScene::TAG) + '/' + label.PathFrom(menu.GetGameObject());
    const NovirStoryDemo& scene =
        TellThis("> Translucent Arg1=On Arg2=Arrow Arg5=" + path +
                 " \"Arg6=x=300 y=100\" WaitType=10 \"PageCtrl=x=0 y=200\"\n: Knock. Knock.\nGil: Honk.");
    const UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    ASSERT_TRUE(game.RunUntil([&] { return mask.IsShow(); }));
    game.RunSeconds(0.1);
    WritePicture();
    const Vector2 middle = Finger::CenterOf(label);
    finger.Press(middle);
    finger.Release();
    game.RunSeconds(1);
    EXPECT_EQ(scene.Engine().BackLog().size(), 1U) << "the hole lies above it";
    finger.Press(Finger::CenterOf(mask.holeButton->GetGameObject()));
    finger.Release();
    game.RunSeconds(1);
    EXPECT_EQ(scene.Engine().BackLog().size(), 2U);
    EXPECT_FALSE(mask.IsShow());
}

TEST_F(ToldSceneTest, PeopleShareTheRoomOfTheirSide) {
    const NovirStoryDemo& scene = TellThis("> enter aki middle\n: Knock. Knock.\n> enter gil far left\n"
                                           "> enter oda far right\n> feel aki idea\nGil: Honk.");
    const auto width = [&] {
        game.RunSeconds(1);
        WritePicture();
        const auto* const aki = scene.manager->graphics->Find<AdvGraphicObjectCharacter>("chr_0001_aki");
        return std::abs(aki->figure->GetTransform().localScale.x);
    };
    ASSERT_TRUE(Waits(scene));
    const float alone = width();
    TapAnywhere();
    game.RunSeconds(0.5);
    ASSERT_TRUE(Waits(scene));
    EXPECT_LT(width(), 0.8f * alone);
}

TEST_F(ToldSceneTest, BearsWhateverThePlayerPresses) {
    constexpr int SCENES = 4, PRESSES = 200;
    for (unsigned seed = 0; seed < SCENES; seed++) {
        std::mt19937 random(seed);
        std::string pressed;
        const Ref<NovirStoryDemo> scene = &Tell(REHEARSAL);
        for (int press = 0; press < PRESSES && scene; press++) {
            const unsigned what = random() % 40;
            pressed += char('a' + what % 6);
            if (what == 0)
                finger.Press(Finger::CenterOf(scene->skipButton->GetGameObject()));
            else if (what % 6 == 1)
                finger.Press(Finger::CenterOf(scene->autoButton->GetGameObject()));
            else if (what % 6 == 2)
                finger.Press(Finger::CenterOf(scene->backLogButton->GetGameObject()));
            else if (what % 6 == 3)
                game.PressBackKey(0);
            else if (what % 6 == 4)
                for (const bool isPaused : {true, false})
                    game.GetApplication().Pause(isPaused);
            else
                finger.Press({540, 500});
            finger.Release();
            RunFast(int(random() % 12));
        }
        if (scene) {
            if (scene->backLogManager->IsBackLog())
                scene->OnBackLog();
            Tap(*scene->skipButton, 1);
        }
        game.RunSeconds(0.5);
        EXPECT_TRUE(isOver && CurrentScene()->IsUsable()) << seed << ": " << pressed;
        ASSERT_EQ(game.Log(), std::vector<std::string>{}) << seed << ": " << pressed;
    }
}

}
