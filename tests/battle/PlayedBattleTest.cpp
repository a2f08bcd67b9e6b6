#include "battle/BattleManager.hpp"
#include "battle/hud/MainSkillViewManager.hpp"
#include "battle/hud/TeamView.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "support/client/SmallGame.hpp"
#include "support/client/SystemSounds.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

/// A battle as a player has it: with its interface, by touch alone.
class PlayedBattleTest : public testing::Test {
protected:
    enum MenuButton : std::size_t { RETIRE, RESUME };
    static constexpr SystemSound GAUGE_RISES{57}, GAUGE_FALLS{58};

    void SetUp() override {
        checker.level = 40;
        finger.Tap(checker.startBattleButton->GetGameObject());
        game.RunSeconds(1);
    }
    void TapMenu(std::size_t button) {
        finger.Tap(dynamic_cast<DialogBase&>(*SceneRoot::Instance()->PiledScene()).buttons.at(button)->GetGameObject());
        game.RunSeconds(1);
    }
    /// False when the battle has ended before.
    bool WaitForChoice() {
        for (int seconds = 0; seconds < 120 && !checker.choice->Active(); seconds++) {
            if (BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase)
                return true;
            game.RunSeconds(1);
        }
        return false;
    }
    static const VariableTeamStatus& Player() {
        return BattleManager::Instance()->playerTeam->status->variableTeamStatus;
    }

    SmallGame game;
    Finger finger{game};
    BattleChecker& checker = game.GoTo<BattleChecker>(BattleChecker::TAG);
};

TEST_F(PlayedBattleTest, IsFoughtToItsEndAndBeginsAgain) {
    int turns = 0;
    for (; WaitForChoice(); turns++) {
        const MainSkillViewManager& skills = *MainSkillViewManager::Instance();
        const CommandButton* button = skills.chargeDesc.Get();
        for (std::size_t i = 0; i < skills.chargeSkillDesc.size(); i++)
            if (Player().CosmoByType(CosmoType(i)) > 1)
                button = skills.chargeSkillDesc[i].Get();
        finger.Tap(button->GetGameObject());
        game.RunSeconds(1);
    }
    EXPECT_GT(turns, 1);
    EXPECT_TRUE(checker.choice->Active());
    EXPECT_FALSE(BattleManager::IsExist());
    finger.Tap(checker.startBattleButton->GetGameObject());
    game.RunSeconds(1);
    EXPECT_TRUE(WaitForChoice());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(PlayedBattleTest, OnlyWhatCanBeDoneIsChosenAndOnlyOnce) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::B, 0);
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[1]->GetGameObject());
    game.RunSeconds(0.3);
    EXPECT_FALSE(battle.playerTeam->command->HasReservedCommand());

    const TeamView& view =
        *game.Find("BattleCheck/sceneObject/BattleHud(Clone)/hudCanvasGroup/Team(Clone)/player").Get<TeamView>();
    finger.Tap(view.slots[2]->changeButton->GetGameObject());
    finger.Tap(MainSkillViewManager::Instance()->chargeDesc->GetGameObject());
    game.RunSeconds(0.3);
    EXPECT_EQ(battle.playerTeam->command->CurrentCommand().commandType, CommandType::Change);
}

TEST_F(PlayedBattleTest, TheGaugeIsHeardAsItTurns) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager::Instance()->judgmentGameManager->Activate();
    game.RunSeconds(1);
    EXPECT_FALSE(WasHeard(GAUGE_RISES)) << "it doesn't move yet";
    bool rises = false, falls = false;
    for (int step = 0; step < 50; step++) {
        game.RunSeconds(0.1);
        rises |= WasHeard(GAUGE_RISES);
        falls |= WasHeard(GAUGE_FALLS);
    }
    EXPECT_TRUE(rises);
    EXPECT_TRUE(falls);
}

/// A lesson is a battle that goes as its guide says.
class LessonTest : public PlayedBattleTest {
protected:
    static constexpr std::int32_t LESSON = 1040;

    void SetUp() override {
        int option = 1;
        for (const story_master& battle : story_master::data()) {
            if (battle.story_master_id == LESSON)
                checker.storySelect->SetValue(option);
            option++;
        }
        finger.Tap(checker.startBattleButton->GetGameObject());
        game.RunSeconds(1);
    }
};

TEST_F(LessonTest, ExplainsItselfAndLeavesNothingToChance) {
    ASSERT_TRUE(WaitForChoice());
    game.RunSeconds(1);
    const BattleManager& battle = *BattleManager::Instance();
    const std::int32_t timer = battle.battleTimer();
    EXPECT_EQ(Player().CosmoByType(CosmoType::A), 3) << "as written";
    game.RunSeconds(3);
    EXPECT_EQ(battle.battleTimer(), timer) << "he may read in peace";
    finger.Press({540, 960});
    finger.Release();
    game.RunSeconds(1);
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
    for (int seconds = 0; seconds < 40 && battle.currentTurn < 2; seconds++)
        game.RunSeconds(1);
    const VariableCharacterStatus& enemy = battle.enemyTeam->GetCharacter(0).variableStatus();
    EXPECT_EQ(battle.currentTurn, 2);
    EXPECT_EQ(enemy.Health(), enemy.maxHealth) << "it dodges everything in the first turn";
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(PlayedBattleTest, StandsStillWhileThePlayerThinksOfGivingUp) {
    ASSERT_TRUE(WaitForChoice());
    const BattleManager& battle = *BattleManager::Instance();
    game.PressBackKey();
    const std::int32_t timer = battle.battleTimer();
    game.RunSeconds(5);
    EXPECT_EQ(battle.battleTimer(), timer);
    TapMenu(RETIRE);
    finger.Tap(game.TopDialog().buttonLeft->GetGameObject());
    game.RunSeconds(1);
    TapMenu(RESUME);
    game.RunSeconds(2);
    EXPECT_LT(battle.battleTimer(), timer);

    game.GetApplication().Pause(true);
    game.GetApplication().Pause(false);
    game.RunSeconds(1);
    TapMenu(RETIRE);
    finger.Tap(game.TopDialog().buttonRight->GetGameObject());
    game.RunSeconds(2);
    EXPECT_TRUE(checker.choice->Active());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

}
