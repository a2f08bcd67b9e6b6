#include "ScreenTest.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tutorial/TutorialResultLoseDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

class LosingHelpTest : public ScreenTest {
protected:
    LosingHelpTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll; // which the start asks for
    }

    void Run(Routine routine) {
        const auto isOver = std::make_shared<bool>(false);
        const auto run = [](Routine inner, std::shared_ptr<bool> isOver) -> Routine {
            co_yield std::move(inner);
            *isOver = true;
        };
        SceneRoot::Instance()->StartCoroutine(run(std::move(routine), isOver));
        ASSERT_TRUE(game.RunUntil([&] { return *isOver; }));
    }

    /// A beginner's first character alone, who wears nothing.
    void LoseAgainst(std::int32_t level) {
        BattleSetting setting;
        setting.playerTeam.battleCharacters = {CharacterMasterProxy(1, -1, {.level = 1})};
        setting.enemyTeam.battleCharacters = {CharacterMasterProxy(2, -1, {.level = level})};
        Run(LosingHelp::ReasonForLosing({.setting = setting}));
    }

    void Advise() { SceneRoot::Instance()->StartCoroutine(LosingHelp::Show(followed.Hand())); }

    Answer followed;
};

TEST_F(LosingHelpTest, WhoLosesAgainAndAgainIsToldWhyAndWhatHelps) {
    constexpr std::int32_t MUCH_STRONGER = 11;
    LoseAgainst(MUCH_STRONGER - 1);
    for (int lost = 0; lost < 5; lost++) {
        EXPECT_EQ(LosingHelp::GetTutorialResultLoseStatus(), TutorialResultLoseStatus::None);
        LoseAgainst(MUCH_STRONGER);
    }
    EXPECT_EQ(LosingHelp::GetTutorialResultLoseStatus(), TutorialResultLoseStatus::lose_tutorial_002)
        << "one of them wasn't much stronger";
    game.GoTo(CharacterTop::TAG);
    game.GoTo("ItemBox");
    SceneRoot::Instance()->ChangeSceneData().scene_name = CharacterTop::TAG; // where he lacked something
    Advise();
    Tap(*Screen<TutorialResultLoseDialog>().rightButton, 1);
    EXPECT_TRUE(game.RunUntil([this] { return followed.HasCome(); }));
    EXPECT_FALSE(BattleExit::Return()) << "the next battle would lead there";
    Tap(*Screen<CommonDialog>().buttonCenter); // all of the story is news
    Screen<StoryTop>();

    Player().resultLoseData = {}; // the server knows it all
    LoseAgainst(MUCH_STRONGER);
    EXPECT_EQ(LosingHelp::GetTutorialResultLoseStatus(), TutorialResultLoseStatus::lose_tutorial_001);
}

}
