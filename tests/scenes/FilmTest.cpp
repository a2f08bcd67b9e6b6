#include "ScreenTest.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/DemoGroup.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/viewers/DebugDemoProductionViewer.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/sound/Sound.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "shell/chrome/GeneralRoot.hpp"

namespace {

class FilmTest : public ScreenTest {
protected:
    /// Until it runs, or is over already.
    void Play(std::int32_t id) {
        StoryFunction::PlayProduction(id, Free([this] { timesGoneOn++; }));
        EXPECT_TRUE(game.RunUntil([&] { return Runs() || timesGoneOn > 0; }));
    }
    NovirStoryDemo& BeginTale() {
        StoryFunction::OpenStoryDemo(WITH_A_FILM, Free([this] { timesGoneOn++; }));
        return Screen<NovirStoryDemo>();
    }
    NovirStoryDemo& TellToTheFilm() {
        NovirStoryDemo& tale = BeginTale();
        EXPECT_TRUE(game.RunUntil([&] {
            tale.Engine().Tap();
            return Runs();
        }));
        game.RunSeconds(1);
        WritePicture();
        return tale;
    }
    /// What no writer has written.
    NovirStoryDemo& Tell(const std::vector<AdvRow>& rows) {
        NovirStoryDemo& tale = BeginTale();
        tale.Engine().ReadScenario(rows);
        tale.Engine().BeginScenario();
        return tale;
    }
    static AdvRow FilmRow(const std::string& id, std::map<std::string, std::string> columns = {}) {
        columns.insert({{"Arg1", id}, {"Arg6", "2"}});
        return {"3DCharacterPlay", std::move(columns)};
    }
    static bool Runs() { return DemoProductionManager::IsExist() && DemoProductionManager::Instance()->isPlaying(); }

    static constexpr std::int32_t WITH_A_FILM = 10100410; // a tale
    int timesGoneOn = 0;
};

TEST_F(FilmTest, EachOfTheStoryEndsByItself) {
    for (const demo& row : demo::data()) {
        timesGoneOn = 0;
        GeneralRoot::Instance()->PlayBgm(BgmState::Story); // the lists of battles have it, which lead to films
        game.RunSeconds(0.5);
        Play(row.demo_id);
        const double start = game.GetApplication().Clock().Time();
        game.RunSeconds(2.5);
        EXPECT_TRUE(std::ranges::any_of(game.GetApplication().GetSound().Sounding(), [](const SoundingCue& cue) {
            return cue.cueSheetName.starts_with("bgm");
        })) << row.demo_id;
        EXPECT_TRUE(game.RunUntil([&] { return timesGoneOn > 0; })) << row.demo_id;
        const double length = game.GetApplication().Clock().Time() - start;
        EXPECT_TRUE(length > 3 && length < 6) << row.demo_id << " takes " << length << " s";
    }
}

/// To make a model takes too long for a frame.
TEST_F(FilmTest, AStrayIsMadeBeforeItIsDrawn) {
    game.GetApplication().GetScenes().unpacksPicturesFirst = true;
    const auto made = std::make_shared<std::vector<std::string>>();
    auto& make = game.GetApplication().GetRenderer().makeMesh;
    make = [made, make](const std::string& name) {
        made->push_back(name);
        return make(name);
    };
    Play(10);
    EXPECT_EQ(std::ranges::count(*made, "strays/chr_0002_bran/body"), 1);
    EXPECT_EQ(std::ranges::count(*made, "chr_0002_bran/body"), 0) << "nobody sees it";
}

TEST_F(FilmTest, EachActorHasAVoiceOfHisOwn) {
    Play(6);
    std::set<std::string> voices;
    while (timesGoneOn == 0) {
        game.Run(1);
        for (const SoundingCue& cue : game.GetApplication().GetSound().Sounding())
            if (cue.cueSheetName.starts_with("vo_"))
                voices.insert(cue.cueSheetName);
    }
    EXPECT_EQ(voices, (std::set<std::string>{"vo_0003_cleo", "vo_0005_enzo"}));
}

TEST_F(FilmTest, OnlyAKeyOrThePlayerEndsIt) {
    const Ref<DemoHolder> films = ScreenHolders::Instance()->demoHolder;
    films->AddAsset(1, Free([] {}));
    ASSERT_TRUE(game.RunUntil([&] { return films->GetAsset(1) != nullptr; }));
    const Asset<Orvel::DocumentHolder> document = films->GetAsset(1)->characters.front().orvelDocuments.front();
    const_cast<Orvel::DocumentHolder&>(*document.Get()).FromJson(Json::Parse(R"({"actions": [
        {"id": 0, "name": "First", "frameCount": 60, "keys": [{"frameRange": 30, "Branch": {"action": "Second"}}]},
        {"id": 1, "name": "Second", "frameCount": 120}]})"));
    Play(1);
    game.RunSeconds(6);
    EXPECT_TRUE(Runs());
    Tap(*Screen<DemoProduction>().skipButton, 1);
    EXPECT_FALSE(Runs());
}

TEST_F(FilmTest, InATaleSomebodyActsWhereHeGotReadyAndAsLongAsItSays) {
    const NovirStoryDemo& tale = Tell({{"3DCharacter", {{"Arg1", "10"}, {"Arg2", "st_harbour"}}},
                                       FilmRow("10", {{"Arg6", "6"}}),
                                       FilmRow("10", {{"Arg6", "-1"}}),
                                       {AdvRow::WAIT, {{"Arg6", "20"}}}});
    for (const double length : {6.0, 3.6}) { // when its key ends it
        ASSERT_TRUE(game.RunUntil(Runs));
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        EXPECT_TRUE(AssetHolderRoot::Instance()->battleHolder->GetStageAsset("st_harbour"));
        const double start = game.GetApplication().Clock().Time();
        game.RunSeconds(length - 0.3);
        EXPECT_TRUE(film && film->isPlaying());
        EXPECT_TRUE(game.RunUntil([&] { return !film; }));
        EXPECT_NEAR(game.GetApplication().Clock().Time() - start, length, 0.2);
    }
    Tap(*tale.skipButton, 1);
}

TEST_F(FilmTest, WhereverSomebodyActsOnAStageTheCameraSeesHim) {
    const auto actor = [](const std::string& place, const std::string& turn) {
        return AdvRow{"3DCharacter", {{"Arg1", "10"}, {"Arg2", "st_harbour"}, {"Arg3", place}, {"Arg4", turn}}};
    };
    const NovirStoryDemo& tale = Tell({actor("", ""), FilmRow("10"), actor("x=1.5", "y=90"), FilmRow("10")});
    std::vector<Vector3> cameras, ways;
    for (int i = 0; i < 2; i++) {
        ASSERT_TRUE(game.RunUntil(Runs));
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        game.RunSeconds(1);
        cameras.push_back(film->view->orvelCamera->GetTransform().Position());
        ways.push_back(film->view->stage->cloneBg()->GetTransform().Rotation().Rotate({1, 0, 0}));
        EXPECT_TRUE(game.RunUntil([&] { return !film; }));
    }
    EXPECT_LT((cameras[1] - cameras[0]).Length(), 0.1f);
    EXPECT_LT((ways[1] - Vector3{0, 0, 1}).Length(), 0.01f);
    Tap(*tale.skipButton, 1);
}

TEST_F(FilmTest, OneThatNobodyHasMadeIsLeftOut) {
    isFailureWanted = true;
    Play(999);
    EXPECT_TRUE(game.RunUntil([&] { return timesGoneOn == 1; }));
}

TEST_F(FilmTest, OneWhoseDocumentsCantBeReadIsOverAtOnce) {
    const Ref<DemoHolder> films = ScreenHolders::Instance()->demoHolder;
    films->AddAsset(1, Free([] {}));
    ASSERT_TRUE(game.RunUntil([&] { return films->GetAsset(1) != nullptr; }));
    for (const ProductionCharacter& actor : films->GetAsset(1)->characters)
        const_cast<ProductionCharacter&>(actor).orvelDocuments = {{}};
    isFailureWanted = true;
    Play(1);
    game.RunSeconds(2);
    EXPECT_EQ(timesGoneOn, 1);
}

TEST_F(FilmTest, SkippedTwiceItGoesOnOnce) {
    Play(1);
    const auto& film = Screen<DemoProduction>();
    TapTwice(*film.skipButton, 2);
    EXPECT_EQ(timesGoneOn, 1);
    EXPECT_EQ(CurrentSceneTag(), "BlankScene");
}

/// Actors, camera, effects and stage live in its time, and the music waits, too.
TEST_F(FilmTest, StandsStillWhileThePlayerLooksElsewhere) {
    Play(1);
    game.RunSeconds(1);
    const auto isMusicPaused = [this] {
        const std::vector<SoundingCue> sounding = game.GetApplication().GetSound().Sounding();
        return std::ranges::any_of(
            sounding, [](const SoundingCue& cue) { return cue.cueSheetName.starts_with("bgm") && cue.isPaused; });
    };
    EXPECT_FALSE(isMusicPaused());
    game.GetApplication().GetDevice().hasFocus = false;
    game.RunSeconds(0.1);
    const auto look = [this] {
        Renderer& renderer = game.GetApplication().GetRenderer();
        renderer.Draw();
        return renderer.Picture().ReadPixels();
    };
    const std::vector<std::uint8_t> before = look();
    game.RunSeconds(8);
    EXPECT_TRUE(Runs());
    EXPECT_TRUE(isMusicPaused());
    EXPECT_TRUE(look() == before);
    game.GetApplication().GetDevice().hasFocus = true;
    EXPECT_TRUE(game.RunUntil([&] { return timesGoneOn == 1; }));
}

TEST_F(FilmTest, ATaleShowsOneInAPictureAndLeavesNothingOfIt) {
    const auto isFilm = [] { return DemoProductionManager::IsExist(); };
    for (const bool isSkipped : {false, true}) {
        timesGoneOn = 0;
        const NovirStoryDemo& tale = TellToTheFilm();
        if (isSkipped) {
            tale.Engine().EndScenario();
            game.RunSeconds(1);
            EXPECT_EQ(timesGoneOn, 1);
        } else {
            EXPECT_TRUE(game.RunUntil([&] { return tale.Engine().IsWaitingForInput(); }));
            tale.Engine().EndScenario();
            game.RunSeconds(1);
        }
        EXPECT_FALSE(isFilm());
    }
}

TEST_F(FilmTest, InATaleTheyWaitForEachOtherAndHideTheWindowOnlyWhileTheTaleWaits) {
    const NovirStoryDemo& tale = Tell({{AdvRow::TEXT, {{"Text", "DEM_0153"}}},
                                       FilmRow("10", {{"WaitType", "NoWait"}}),
                                       FilmRow("10", {{"Arg4", "1"}}),
                                       {"3DCharacter", {{"Arg1", "10"}, {"WaitType", "NoWait"}}},
                                       {"3DCharacter", {{"Arg1", "12"}, {"WaitType", "NoWait"}}},
                                       FilmRow("12", {{"Arg5", "panel"}, {"WaitType", "NoWait"}}),
                                       {AdvRow::TEXT, {{"Text", "DEM_0156"}}}});
    tale.Engine().Tap();
    EXPECT_TRUE(game.RunUntil([&] { return tale.Engine().IsWaitingForInput(); }));
    tale.Engine().Tap();
    const float& window = tale.manager->windowController->canvasGroup->alpha;
    for (const auto& [id, isWindow] : {std::pair(10, true), std::pair(10, false), std::pair(12, true)}) {
        ASSERT_TRUE(game.RunUntil(Runs)) << id;
        game.RunSeconds(0.5);
        WritePicture();
        ASSERT_TRUE(Runs());
        EXPECT_EQ(DemoProductionManager::Instance()->DemoId(), id);
        EXPECT_EQ(window > 0, isWindow) << id;
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        EXPECT_TRUE(game.RunUntil([&] { return !film; }));
        EXPECT_EQ(window > 0, isWindow) << "until the next text begins";
    }
    Tap(*tale.skipButton, 1);
}

TEST_F(FilmTest, ATaleLetsItsLastSoundEndAndGivesBackWhatItHadLoaded) {
    constexpr int KNOCK = 1;
    const NovirStoryDemo& tale = Tell({FilmRow("10", {{"Arg6", "-1"}}), {AdvRow::WAIT, {{"Arg6", "20"}}}});
    const auto isHeard = [this] {
        return std::ranges::any_of(game.GetApplication().GetSound().Sounding(), [](const SoundingCue& cue) {
            return cue.cueSheetName == "se_story" && cue.cueId == KNOCK;
        });
    };
    const Ref<DemoHolder> films = ScreenHolders::Instance()->demoHolder;
    const Ref<BattleHolder> stages = AssetHolderRoot::Instance()->battleHolder;
    ASSERT_TRUE(game.RunUntil([&] { return Runs() && isHeard(); }));
    EXPECT_TRUE(films->GetAsset(10) && stages->GetStageAsset("st_meadow"));
    DemoProductionManager::Instance()->EndProduction(false);
    game.Run(2);
    EXPECT_FALSE(DemoProductionManager::IsExist());
    EXPECT_TRUE(isHeard());
    EXPECT_TRUE(game.RunUntil([&] { return !isHeard(); }));
    game.Run(2);
    EXPECT_TRUE(tale.manager->actors->Children().empty());
    Tap(*tale.skipButton, 1);
    EXPECT_FALSE(films->GetAsset(10) || stages->GetStageAsset("st_meadow"));
}

/// Fighters and actors stand in the same space.
TEST_F(FilmTest, InABattleItShowsNoneOfThoseWhoFight) {
    Go<BattleChecker>();
    Tap(*Screen<BattleChecker>().startBattleButton);
    ASSERT_TRUE(game.RunUntil([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
    game.RunSeconds(2);
    BattleManager::Instance()->SetPause(true, PauseAll);
    TellToTheFilm();
    game.GetApplication().GetDevice().hasFocus = false;
    game.RunSeconds(0.1);
    const auto look = [this] {
        game.GetApplication().GetRenderer().Draw();
        return DemoProductionManager::Instance()->view->camera->target->ReadPixels();
    };
    const std::vector<std::uint8_t> before = look();
    ActiveScene()->GetGameObject().SetActive(false);
    EXPECT_TRUE(look() == before);
}

TEST_F(FilmTest, DevelopersChooseOneAndComeBack) {
    const auto& viewer = Go<DebugDemoProductionViewer>();
    finger.Tap("DebugDemoProductionViewer/sceneObject/start");
    Tap(*game.ErrorDialog().buttonCenter);
    Screen<DebugDemoProductionViewer>();
    finger.Tap("DebugDemoProductionViewer/sceneObject/view/list/entry(Clone)");
    EXPECT_EQ(viewer.demoIdField->GetText(), "000000001");
    finger.Tap("DebugDemoProductionViewer/sceneObject/start");
    EXPECT_TRUE(game.RunUntil(Runs));
    Screen<DebugDemoProductionViewer>();
}

}
