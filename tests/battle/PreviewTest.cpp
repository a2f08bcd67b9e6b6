#include "battle/BattleManager.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"

#include <gtest/gtest.h>

namespace {

/// In place of a battle, one character shows a skill to another.
class BattlePreviewTest : public testing::Test {
protected:
    void SetUp() override {
        AddDataBase(engine);
        battle.SetBattleSetting(
            {.playerTeam = {.battleCharacters = {CharacterMasterProxy(1, -1, {}, true)}},
             .enemyTeam = {.battleCharacters = {CharacterMasterProxy(2, -1, {}, true)}},
             .spec = {.mode = BattleSetting::Mode::Preview, .modeParam = BattleSetting::ChargeSkill_B}});
        battle.onTerminateBattle.Add(Bound(&battle, [this] { hasEnded = true; }));
        const RoutineHandle building = battle.StartCoroutine(battle.Initialize());
        ASSERT_TRUE(engine.RunUntil([&] { return !building->KeepWaiting(); }));
    }

    std::vector<std::string> actions; // outlives the engine, whose end still changes actions
    TestEngine engine{BattleTypes(), BattleContent()};
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    bool hasEnded = false;
};

TEST_F(BattlePreviewTest, ShowsTheSkillAndEnds) {
    bool isStruck = false;
    battle.playerTeam->activeChara().orvelEngine->onTransitionAction.Add(
        Free([this](const std::string& name) { actions.push_back(name); }));
    battle.StartBattleFlow();
    for (int frame = 0; frame < 1000 && !hasEnded; frame++) {
        engine.Run(1);
        isStruck |= battle.enemyTeam->activeChara().GetActionName().starts_with("Dmg");
    }
    EXPECT_TRUE(hasEnded);
    EXPECT_TRUE(isStruck);
    EXPECT_EQ(actions, (std::vector<std::string>{"BattleStartSSA", "Idle", "SSASkillB", "Idle"}));
    EXPECT_EQ(battle.playerDeltaTime(), 0) << "all stands still";
    EXPECT_EQ(battle.currentTurn, 0) << "nobody fights";
}

TEST_F(BattlePreviewTest, AShotFliesWhereTheOpponentWasSeenLast) {
    battle.StartBattleFlow();
    engine.Run(10);
    auto& aim = *battle.playerTeam->activeChara().GetGameObject().Get<TargetPoint>();
    Transform& enemy = battle.enemyTeam->activeChara().GetTransform();
    DistanceManager::Instance()->PauseAdjustDistance(true);
    const Vector3 before = enemy.Position();
    aim.DisableHoming(0.5f);
    enemy.SetPosition(before + Vector3{3, 0, 0});
    engine.Run(20);
    EXPECT_EQ(aim.Position().x, before.x);
    engine.Run(20);
    EXPECT_EQ(aim.Position().x, before.x + 3);
}

}
