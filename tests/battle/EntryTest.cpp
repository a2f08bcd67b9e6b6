/*
 * Runs a battle from the start of its flow until the players are ready, and checks what the
 * fighters play on the way. SetUp builds the battle, waits until the coroutine of Initialize is
 * through and only then starts the flow. WatchEntry steps the engine itself, so the entry moves on
 * while it is being recorded.
 */
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using Actions = std::vector<std::string>;

/// Two fighters run in, and the boss behind the first enemy shows himself. He halts, and nobody tells him to go on.
class BattleEntryTest : public testing::Test {
protected:
    static Content WithHaltingBoss() {
        Content content = BattleContent();
        content.Add("data/halting.json", R"({"class": "DocumentHolder", "actions": [
            {"id": 43, "name": "DemoBoss", "frameCount": 90, "keys": [], "labels": [
                {"name": "pose", "frameRange": [40, 50], "method": "Stop"}]}]})");
        content.Add("templates/BattleCharacterWrapper.json", R"({"component": "CharacterBase",
            "add": {"OrvelEngine": {"orvelDocuments": ["action/common", "halting"]}}})");
        return content;
    }
    void SetUp() override {
        AddDataBase(engine);
        const CharacterMasterProxy fighter(1, -1, {}, true);
        const MasterRows<story_character_master> rows = story_character_master::data();
        // ASSERT_NE below guards the dereference of this iterator. The rows are held in a local,
        // so the iterator stays valid until the setting is made.
        const auto boss = std::ranges::find_if(rows, [](const auto& row) { return row.miasma_type > 0; });
        ASSERT_NE(boss, rows.end());
        battle.SetBattleSetting(
            {.playerTeam = {.battleCharacters = {fighter, fighter}},
             .enemyTeam = {.battleCharacters = {fighter, CharacterMasterProxy::OfStory(boss->story_character_id)}},
             .spec = {.hasIntroAction = true, .hasIntroBoss = true}});
        const RoutineHandle building = battle.StartCoroutine(battle.Initialize());
        ASSERT_TRUE(engine.RunUntil([&] { return !building->KeepWaiting(); }));
        battle.StartBattleFlow();
    }
    /// What a character has played before the players are ready.
    Actions WatchEntry(const CharacterBase& chara) {
        Actions actions;
        for (int frame = 0; frame < 1500 && battle.currentFlowRole() != FlowRole::Ready; frame++) {
            engine.Run(1);
            // Only changes are put down: fifty frames of "Idle" give one entry, but coming back to
            // "Idle" after another action gives a new one.
            if (const std::string name = chara.GetActionName(); actions.empty() || actions.back() != name)
                actions.push_back(name);
        }
        // Tells an entry that has ended from one that has used up its 1500 frames.
        EXPECT_EQ(battle.currentFlowRole(), FlowRole::Ready);
        return actions;
    }

    // Must stand before the battle, which is created in a scene of this engine; members are
    // initialised in the order of their declaration.
    TestEngine engine{BattleTypes(), WithHaltingBoss()};
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
};

TEST_F(BattleEntryTest, EndsAlthoughTheBossHalts) {
    // The last "Idle" is the point: the boss is taken out of "DemoBoss" although it stops at frame
    // 40 of 90.
    EXPECT_EQ(WatchEntry(battle.enemyTeam->GetCharacter(1)), (Actions{"Idle", "DemoBoss", "Idle"}));
    for (const Ref<TeamManager>& team : battle.TeamsInOrder()) {
        EXPECT_TRUE(team->GetCharacter(0).GetGameObject().Active());
        EXPECT_FALSE(team->GetCharacter(1).GetGameObject().Active());
    }
    const auto place = [this](int enemy) { return battle.enemyTeam->GetCharacter(enemy).GetTransform().Position().z; };
    EXPECT_EQ(place(1), place(0)) << "where everybody looks";
    EXPECT_TRUE(engine.Log().empty());
}

TEST_F(BattleEntryTest, ATapSkipsAllButTheFirstFighter) {
    engine.Run(10);
    Finger finger(engine);
    finger.Press({540, 960});
    finger.Release();
    // Recording begins after the tap, so the list opens with what the fighter is playing at that
    // moment.
    EXPECT_EQ(WatchEntry(battle.playerTeam->GetCharacter(0)), (Actions{"DemoStartIn", "Idle"}));
    EXPECT_EQ(battle.enemyTeam->GetCharacter(1).GetActionName(), "Idle");
}

}
