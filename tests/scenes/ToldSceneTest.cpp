#include "ScreenTest.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"

namespace {

using ToldSceneTest = ScreenTest;

TEST_F(ToldSceneTest, IsReadLineByLineOrSkippedAndThenTheGameGoesOn) {
    constexpr std::int32_t BEFORE_THE_FIRST_BATTLE = 10100410, UNWRITTEN = 99;
    int timesGoneOn = 0;
    const Callback then = Free([&timesGoneOn] { timesGoneOn++; });
    isFailureWanted = true;
    StoryFunction::PlayDemo(UNWRITTEN, then);
    EXPECT_TRUE(game.RunUntil([&] { return timesGoneOn == 1; }));
    EXPECT_EQ(game.Log().size(), 2U); // both tell of what isn't there

    StoryFunction::PlayDemo(BEFORE_THE_FIRST_BATTLE, then);
    auto& scene = Screen<NovirStoryDemo>();
    for (const char* const line : {"DEM_0001", "DEM_0040"}) {
        EXPECT_TRUE(game.RunUntil([&] { return scene.Engine().IsWaitingForInput(); }));
        EXPECT_EQ(scene.dialogText->text, LanguageMasterData::GetLocalizeText(line));
        finger.Press({540, 500});
        finger.Release();
    }
    EXPECT_EQ(timesGoneOn, 1);
    scene.Engine().EndScenario();
    game.RunSeconds(2);
    EXPECT_EQ(timesGoneOn, 2);

    StoryFunction::PlayDemo(BEFORE_THE_FIRST_BATTLE, then);
    Tap(*Screen<NovirStoryDemo>().buttons[0], 2);
    EXPECT_EQ(timesGoneOn, 3);
    EXPECT_EQ(game.Log().size(), 2U);
}

}
