#include "ScreenTest.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"

namespace {

constexpr std::int32_t BEFORE_THE_FIRST_BATTLE = 10100410;

using ToldSceneTest = ScreenTest;

TEST_F(ToldSceneTest, IsReadLineByLineOrSkippedAndThenTheGameGoesOn) {
    constexpr std::int32_t UNWRITTEN = 99;
    int timesGoneOn = 0;
    const Callback then = Free([&timesGoneOn] { timesGoneOn++; });
    isFailureWanted = true;
    game.Speak(Language::English);
    StoryFunction::OpenStoryDemo(UNWRITTEN, then);
    EXPECT_TRUE(game.RunUntil([&] { return timesGoneOn == 1; }));
    EXPECT_EQ(game.Log().size(), 2U); // both tell of what isn't there

    StoryFunction::OpenStoryDemo(BEFORE_THE_FIRST_BATTLE, then);
    auto& scene = Screen<NovirStoryDemo>();
    for (const char* const line : {"There is a door in the meadow. No house. Just the door.", "I saw it first!"}) {
        EXPECT_TRUE(game.RunUntil([&] { return scene.Engine().IsWaitingForInput(); }));
        EXPECT_TRUE(game.Shows(line));
        finger.Press({540, 500});
        finger.Release();
    }
    EXPECT_EQ(timesGoneOn, 1);
    Tap(*scene.skipButton, 2);
    EXPECT_EQ(timesGoneOn, 2);
    EXPECT_EQ(game.Log().size(), 2U);
}

}
