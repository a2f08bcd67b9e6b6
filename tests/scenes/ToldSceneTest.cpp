#include "ScreenTest.hpp"
#include "assets/ScreenHolders.hpp"
#include "engine/sound/Sound.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/StoryDemoBackLogManager.hpp"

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
            if (cue.cueSheetName.ends_with("_story") || cue.cueSheetName.starts_with("vo_"))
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
        wasRead = !scene || !scene->IsUsable(); // it may just be closing
        if (!wasRead)
            Tap(*scene->skipButton, 0.1);
        EXPECT_EQ(Heard(), std::vector<std::string>{}) << steps;
        game.RunSeconds(1);
        EXPECT_EQ(count(), objects) << steps;
    }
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
        EXPECT_TRUE(isOver && SceneRoot::Instance()->CurrentScene()->IsUsable()) << seed << ": " << pressed;
        ASSERT_EQ(game.Log(), std::vector<std::string>{}) << seed << ": " << pressed;
    }
}

}
