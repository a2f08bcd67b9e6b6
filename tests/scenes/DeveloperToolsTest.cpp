#include "ScreenTest.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "devtools/BattleChecker.hpp"
#include "devtools/DebugTop.hpp"
#include "devtools/EngineLogAppender.hpp"
#include "devtools/WayFinder.hpp"
#include "devtools/overlay/DebugRoot.hpp"
#include "devtools/samples/Samples.hpp"
#include "devtools/viewers/CardIllustTest.hpp"
#include "devtools/viewers/DebugCharacterModelViewer.hpp"
#include "devtools/viewers/ImageChangeTest.hpp"
#include "devtools/viewers/ResolutionTest.hpp"
#include "devtools/viewers/SoundTests.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/sound/Sound.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/platform/QvLogManager.hpp"

#include <fstream>

namespace {

class DeveloperToolsTest : public ScreenTest {
protected:
    static void Choose(Dropdown& list, int option) {
        list.SetValue(option);
        list.onValueChanged(option);
    }
    Sound& Sounds() { return game.GetApplication().GetSound(); }
    bool IsHeard(const std::string& sheet, int cue) {
        return std::ranges::any_of(Sounds().Sounding(), [&](const SoundingCue& sounding) {
            return sounding.cueSheetName == sheet && sounding.cueId == cue;
        });
    }
};

TEST_F(DeveloperToolsTest, MenuLeadsToEachOfThemAndBack) {
    const std::vector<std::string> tools = Go<DebugTop>().tools;
    for (const std::string& tag : tools) {
        for (TextExpansion* const text : Go<DebugTop>().GetGameObject().GetInChildren<TextExpansion>())
            if (text->text == tag)
                finger.Tap(*text->GetGameObject().Parent());
        EXPECT_TRUE(game.RunUntil([&] { return CurrentSceneTag() == tag && CurrentScene()->MayClose(); })) << tag;
        game.RunSeconds(1);
        const UISceneTitle& title = *GeneralRoot::Instance()->GetUISceneTitle();
        if (dynamic_cast<DeveloperScreen*>(CurrentScene().Get()))
            EXPECT_TRUE(title.Display() && title.TitleText() == tag) << tag;
        game.PressBackKey(1);
        EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == DebugTop::TAG; })) << tag << " leads back";
    }
}

TEST_F(DeveloperToolsTest, ListGrowsWhereThePlayerIs) {
    auto& list = *Go<Samples::LimitedInfiniteScrollTest>().infiniteScroll;
    list.SetAnchoredPosition(-list.ItemDistance() * 25);
    game.RunSeconds(0.5);
    EXPECT_TRUE(game.Shows("29") && !game.ShowsNow("30"));
    Tap(*Entry<Samples::LimitedInfiniteScrollTestItem>(list, 30).nextButton);
    EXPECT_TRUE(game.Shows("29") && game.Shows("30"));
    EXPECT_EQ(list.iconMax, 61);
}

TEST_F(DeveloperToolsTest, ShowsEveryModelInEveryMotion) {
    UseCharacterModels(game.GetApplication()); // for the pictures
    auto& viewer = Go<DebugCharacterModelViewer>();
    Tap(*Entry<ModelCharacterCard>(*viewer.characterModelSelectList, 1).button);
    const Ref<GameObject> character = viewer.uiCharacter->LoadingCharacter();
    ASSERT_TRUE(character);
    EXPECT_GT(viewer.motionSelect->options.size(), 20);
    for (int motion = 0; motion < int(viewer.motionSelect->options.size()); motion++) {
        Choose(*viewer.motionSelect, motion);
        game.RunSeconds(0.2);
        EXPECT_EQ(character->Get<Animator>()->CurrentState(), viewer.motionSelect->options[std::size_t(motion)]);
        WritePicture();
    }
    finger.Tap("DebugCharacterModelViewer/sceneObject/viewerCharacterModel/capture");
    game.RunSeconds(4);
    EXPECT_TRUE(std::filesystem::exists(ScreenCapture::Folder() / "ScreenShot_1.png"));
    finger.Tap("DebugCharacterModelViewer/sceneObject/viewerCharacterModel/close");
    game.RunSeconds(0.5);
    EXPECT_FALSE(character);
    EXPECT_TRUE(viewer.scrollViewObject->Active());
}

TEST_F(DeveloperToolsTest, PlaysEveryCueOfEverySheet) {
    auto& test = Go<EtcSoundTest>();
    Sounds().Mute("BGM", false);
    EXPECT_GT(test.sheetSelect->options.size(), 30);
    for (int sheet = 0; sheet < int(test.sheetSelect->options.size()); sheet++) {
        Choose(*test.sheetSelect, sheet);
        const std::string name = test.sheetSelect->options[std::size_t(sheet)];
        ASSERT_TRUE(game.RunUntil([&] { return test.cues->Sheet() == name; }));
        const std::map<int, std::string> cues = Sounds().CuesOf(name);
        EXPECT_FALSE(cues.empty()) << name;
        for (const auto& [cue, cueName] : cues) {
            EXPECT_TRUE(game.ShowsPart(cueName)) << name;
            test.cues->play->OnForceClick();
            game.Run(1);
            EXPECT_TRUE(IsHeard(name, cue)) << name << " " << cueName;
            finger.Tap("EtcSoundTest/sceneObject/stop");
            test.cues->Step(1);
        }
    }
    const std::string last = test.cues->Sheet();
    Go<DebugTop>();
    EXPECT_FALSE(Sounds().HasCueSheet(last));
    EXPECT_TRUE(Sounds().HasCueSheet("se_system"));
}

TEST_F(DeveloperToolsTest, WindRisesAndTheWhirlIsCutOff) {
    constexpr int GUST = 13, WHIRL = 49;
    auto& test = Go<GashaSoundTest>();
    test.OnClickSe(WHIRL);
    game.RunSeconds(2.5);
    EXPECT_TRUE(IsHeard(test.AB_SE, WHIRL));
    game.RunSeconds(1);
    EXPECT_FALSE(IsHeard(test.AB_SE, WHIRL));
    std::map<PlaybackId, float> gusts; // with their loudness
    test.OnClickSe(GUST);
    for (int i = 0; i < 120; i++) {
        game.RunSeconds(0.1);
        for (const SoundingCue& sounding : Sounds().Sounding())
            if (sounding.cueId == GUST)
                gusts.try_emplace(sounding.id, sounding.loudness);
    }
    EXPECT_EQ(gusts.size(), 6);
    float before = 0;
    for (const auto& [id, loudness] : gusts)
        EXPECT_GT(loudness, std::exchange(before, loudness)) << id;
    Go<DebugTop>();
    EXPECT_FALSE(Sounds().HasCueSheet(test.AB_VO));
}

TEST_F(DeveloperToolsTest, ShowsEveryIllustrationWithItsVoice) {
    auto& test = Go<CardIllustTest>();
    std::set<std::string> sheets;
    for (int character = 0; character < int(test.characterSelect->options.size()); character++) {
        Choose(*test.characterSelect, character);
        game.RunSeconds(0.3);
        EXPECT_TRUE(test.card->Illustration()) << character;
        EXPECT_GT(test.voices->Count(), 0) << character;
        sheets.insert(test.voices->Sheet());
        WritePicture();
    }
    EXPECT_EQ(sheets.size(), test.characterSelect->options.size()) << "each has a voice of his own";
    for (const char* const state : {"EF : ON", "EF : OFF"}) {
        finger.Tap("CardIllustTest/sceneObject/effectWay");
        EXPECT_TRUE(game.Shows(state));
        EXPECT_EQ(test.effect->Active(), std::string(state) == "EF : ON");
        WritePicture();
    }
    Go<DebugTop>();
    for (const std::string& sheet : sheets)
        EXPECT_FALSE(Sounds().HasCueSheet(sheet)) << sheet;
}

TEST_F(DeveloperToolsTest, ShowsEveryPictureAndLetsGoOfThem) {
    Go<DebugTop>();
    const std::size_t openBundles = AssetBundleManager::Instance()->BundleCount();
    const GraphicResolution resolution = GeneralRoot::Instance()->Picture()->graphicResolution;
    auto& test = Go<ImageChangeTest>();
    const std::vector<std::string> pictures = test.imageSelect->options;
    for (const char* const name : {"interface.png", "characters.png", "places.jpg"}) // of the app and of bundles
        EXPECT_EQ(std::ranges::count(pictures, name), 1) << name;
    for (int picture = 0; picture < int(pictures.size()); picture++) {
        Choose(*test.imageSelect, picture);
        EXPECT_TRUE(test.mainImage->texture) << pictures[std::size_t(picture)];
    }
    WritePicture();
    Choose(*test.resolutionSelect, int(GraphicResolution::P540));
    EXPECT_EQ(GeneralRoot::Instance()->Picture()->graphicResolution, GraphicResolution::P540);
    Go<DebugTop>();
    EXPECT_EQ(GeneralRoot::Instance()->Picture()->graphicResolution, resolution);
    EXPECT_LE(AssetBundleManager::Instance()->BundleCount(), openBundles);
}

TEST_F(DeveloperToolsTest, InfoSceneClosesItselfAlsoWhenNothingLiesUnderIt) {
    Go<DebugTop>();
    Open<Samples::CharaInfoTest>();
    finger.Tap("CharaInfoTest/sceneObject/close");
    Screen<DebugTop>();
    Go<Samples::CharaInfoTest>();
    finger.Tap("CharaInfoTest/sceneObject/close");
    Screen<DebugTop>();
}

TEST_F(DeveloperToolsTest, PicturesAreShownAsFineAsWanted) {
    Go<DebugTop>();
    const GraphicResolution& resolution = GeneralRoot::Instance()->Picture()->graphicResolution;
    const GraphicResolution before = resolution;
    const int& reduction = game.GetApplication().GetRenderer().textureReduction;
    Go<ResolutionTest>();
    EXPECT_TRUE(game.Shows("Native") && game.Shows("Quarity:0"));
    EXPECT_EQ(resolution, before);
    for (const int level : {1, 2, 0, 1}) {
        finger.Tap("ResolutionTest/sceneObject/quarity");
        EXPECT_TRUE(game.Shows(Format("Quarity:{0}", {std::int64_t(level)})));
        EXPECT_EQ(reduction, level);
        WritePicture();
    }
    for (const GraphicResolution next : {GraphicResolution::P1080, GraphicResolution::P720}) {
        finger.Tap("ResolutionTest/sceneObject/resolution");
        EXPECT_EQ(resolution, next);
    }
    EXPECT_TRUE(game.Shows("P720"));
    Go<DebugTop>();
    EXPECT_EQ(resolution, before);
    EXPECT_EQ(reduction, 0);
}

TEST_F(DeveloperToolsTest, SamplesAnswerTouches) {
    Go<Samples::ScreenTest>();
    for (const char* const canvas : {"2", "1"}) {
        finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
        finger.Release();
        game.RunSeconds(0.5);
        EXPECT_TRUE(game.Shows(canvas) && !game.ShowsNow(canvas == std::string("1") ? "2" : "1"));
        WritePicture();
    }

    const Camera& shape = *Go<Samples::ScreenTest>().GetGameObject().GetInChildren<Camera>().front();
    for (const auto& [screen, seen] : {std::pair(Vector2{1080, 1920}, Rect{{0, 0}, {1, 1}}),
                                       {Vector2{1080, 2160}, Rect{{0, 1 / 18.0f}, {1, 8 / 9.0f}}},
                                       {Vector2{1536, 2048}, Rect{{0, 0}, {1, 1}}},
                                       {Vector2{2000, 2000}, Rect{{0.125f, 0}, {0.75f, 1}}}}) {
        game.GetApplication().GetDevice().screen.size = screen;
        game.Run(2);
        EXPECT_LT((shape.viewport.min - seen.min).Length() + (shape.viewport.size - seen.size).Length(), 1e-5f)
            << screen.x << " x " << screen.y;
    }
    game.GetApplication().GetDevice().screen.size = {1080, 1920};

    auto& components = Go<Samples::ComponetSample>();
    for (std::size_t tab : {2U, 1U, 0U}) {
        Tap(*components.tabGroup->tabButtons[tab]);
        for (std::size_t sheet = 0; sheet < components.tabObjects.size(); sheet++)
            EXPECT_EQ(components.tabObjects[sheet]->Active(), sheet == tab);
        WritePicture();
    }
    components.OpenSampleDialog();
    Tap(*Screen<CommonDialog>().buttonCenter);

    auto& takeover = Go<Samples::TakeoverTest>();
    finger.Tap("TakeoverTest/sceneObject/platformer");
    finger.Tap("TakeoverTest/sceneObject/twitter");
    const std::string& log = takeover.m_LogText->text;
    EXPECT_LT(log.find(":TwitterGetId()\n"), log.find(":PlatformerGetId()\n"));
    WritePicture();
    takeover.Log(std::string(takeover.LONGEST_LOG, 'x'));
    EXPECT_EQ(log.size(), takeover.LONGEST_LOG);
    EXPECT_EQ(log.find("Platformer"), log.npos);
    finger.Tap("TakeoverTest/sceneObject/message");
    Tap(*Screen<CommonDialog>().buttonCenter);
}

TEST_F(DeveloperToolsTest, OverlayKnowsScreensFromDialogs) {
    Go<DebugTop>();
    DebugRoot::Switch();
    game.RunSeconds(0.5);
    const DebugSceneWatch& watch = *DebugRoot::Instance()->debugSceneWatch;
    auto& screen = Go<Samples::ComponetSample>();
    const std::string loadTime = watch.loadTimeText->text;
    EXPECT_TRUE(loadTime.starts_with("ComponetSample:")) << loadTime;
    game.RunSeconds(3);
    screen.OpenSampleDialog();
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_EQ(watch.loadTimeText->text, loadTime);
    Go<DebugTop>();
    EXPECT_GT(std::stod(watch.sceneTimeText->text.substr(std::string("total:").size())), 3);
}

TEST_F(DeveloperToolsTest, OverlayKeepsTheLastErrors) {
    Go<DebugTop>();
    DebugRoot::Switch();
    game.RunSeconds(0.5);
    QvLogManager& log = *QvLogManager::Instance();
    for (char error = 'a'; error <= 'k'; error++)
        log.AddErrorLog(std::string(3, error));
    for (int line = 0; line < 100; line++)
        log.AddLog("all is well");
    DebugRoot::Instance()->onPushDebugView();
    EXPECT_EQ(DebugRoot::Instance()->errors->text->text, "kkk\njjj\niii\nhhh\nggg\nfff\neee\nddd\nccc\nbbb");
    for (int page = 0; page < 2; page++)
        finger.Tap("DebugMain/switchViewButton/after");
    EXPECT_TRUE(game.ShowsPart("kkk"));
    WritePicture();
}

TEST_F(DeveloperToolsTest, OverlayMeasuresABattle) {
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    Go<DebugTop>();
    finger.Tap("DebugTop/sceneObject/overlay");
    game.RunSeconds(1);
    DebugRoot& overlay = *DebugRoot::Instance();
    finger.Tap("DebugMain/open");
    EXPECT_TRUE(game.Shows("All at once"));
    finger.Tap("DebugMain/debugViews0/way");
    EXPECT_TRUE(game.Shows("One by one"));
    EXPECT_TRUE(AssetHolderRoot::Instance()->battleHolder->IsIndividualLoading());
    Go<BattleChecker>().BattleStart();
    ASSERT_TRUE(Lasts([] { return CurrentSceneTag() == Battle::TAG; }));
    game.RunSeconds(2);
    EXPECT_TRUE(game.Shows("60.000 FPS"));
    EXPECT_TRUE(game.ShowsPart("ms a frame"));
    EXPECT_TRUE(game.ShowsPart("battle loading : "));
    EXPECT_FALSE(game.ShowsPartNow("MB/4096MB"));
    finger.Tap("DebugMain/debugViews0/memory");
    EXPECT_TRUE(game.ShowsPart("MB/4096MB"));
    EXPECT_GT(std::stoi(overlay.debugMemoryGage->mainText->text), 0);
    WritePicture();
    finger.Tap("DebugMain/debugViews0/fps");
    EXPECT_FALSE(game.ShowsPartNow(" FPS"));
    finger.Tap("DebugMain/switchViewButton/after");
    game.RunSeconds(1);
    EXPECT_TRUE(game.ShowsPart("Load "));
    WritePicture();
    Download();
    EXPECT_TRUE(game.ShowsPart("Connect "));
    bool tellsOfFighters = false;
    for (int page = 2; page < int(overlay.debugViews.size()); page++) {
        finger.Tap("DebugMain/switchViewButton/after");
        game.RunSeconds(1);
        WritePicture();
        tellsOfFighters |= game.ShowsPartNow("HP /Max");
    }
    EXPECT_TRUE(tellsOfFighters);
    finger.Tap("DebugMain/switchViewButton/after");
    EXPECT_EQ(overlay.CurrentView(), 0);
    DebugRoot::Switch();
    game.RunSeconds(0.1);
    EXPECT_FALSE(DebugRoot::IsExist());
    Go<DebugTop>();
}

TEST(WayFinder, LeadsToTheNearestButtonThatNobodyHasPressed) {
    WayFinder ways;
    ways.See("home", {"far", "near"});
    EXPECT_EQ(ways.Next("home"), "far");
    ways.Learn("home", "far", "menu");
    ways.See("menu", {"back", "deep"});
    ways.Learn("menu", "back", "home");
    ways.Learn("menu", "deep", "cellar");
    ways.See("cellar", {"lamp"});
    ways.Learn("home", "near", "shop");
    ways.See("shop", {"buy"});
    EXPECT_EQ(ways.Next("home"), "near");
    EXPECT_EQ(ways.Next("menu"), "deep");
    ways.Learn("cellar", "lamp", "cellar");
    ways.Learn("shop", "buy", "shop");
    EXPECT_EQ(ways.Next("home"), "");
}

TEST(EngineLogAppender, FileHasALineForEachEventAndAnEmptyOneBetweenRuns) {
    using namespace Quillet::Runtime;
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "connections.txt";
    const auto index = std::make_shared<MediaIndex>();
    for (int run = 0; run < 2; run++) {
        EngineLogAppenderWithFile log(path, index);
        std::vector<std::thread> threads;
        for (int i = 0; i < 4; i++)
            threads.emplace_back([&log] {
                for (int j = 0; j < 50; j++)
                    log.DispatchEvent({{}, LogLevel::Warning, std::string(200, 'x')});
            });
        for (std::thread& thread : threads)
            thread.join();
    }
    std::ifstream file(path);
    int whole = 0, empty = 0;
    for (std::string line; std::getline(file, line);)
        (line.empty() ? empty : whole) +=
            line.empty() || (line.starts_with("[Warning] ") && line.ends_with(" " + std::string(200, 'x')));
    EXPECT_EQ(whole, 400);
    EXPECT_EQ(empty, 4);
    EngineLogAppenderWithFile("/nowhere/log.txt", index).DispatchEvent({{}, LogLevel::Error, "lost"});
    EXPECT_EQ(index->Files(), std::vector{path}) << "only when it is new";
}

}
