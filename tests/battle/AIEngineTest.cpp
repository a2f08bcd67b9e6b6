#include "battle/ai/AIEngine.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"

#include <gtest/gtest.h>

namespace {

/// Loads each graph, lets it choose once, and looks at the command. The side can charge and use skill A.
class AIEngineTest : public testing::Test {
protected:
    using Type = CommandType;

    static Content WithGraphs() {
        Content content = BareBattleContent();
        const auto add = [&](const std::string& name, const std::string& nodes) {
            content.Add("data/ai/" + name + ".json", R"({"class": "AISaveData", "NodeList": [)" + nodes + "]}");
        };
        add("last_wins", R"({"ActionList": [{"AIAction": 1}, {"AIAction": 4}, {"AIAction": 3}]})");
        add("circle", R"({"ActionList": [{"AIAction": 4}], "TransList": [{"NextId": 0}]})");
        add("astray", R"({"ActionList": [{"AIAction": 4}], "TransList": [{"NextId": 7}]})");
        // Counter 2 = 7 / 0; flag 99 and change 0 are none; on to node 1 only if the counter and the flag read 0 and
        // the change reads -1
        add("sums",
            R"({"ActionList": [{"AIAction": 272, "Args": [2, 0, 0, 0], "ConditionSet": {"Condition": 12288, "Args": [7, 0, 0, 0]}},
                                       {"AIAction": 272, "Args": [2, 4, 0, 0], "ConditionSet": {"Condition": 24576}},
                                       {"AIAction": 256, "Args": [99, 0, 0, 0]}],
                        "TransList": [{"NextId": 1, "ExpressionSetList": [
                            {"From": {"Condition": 20496, "Args": [2, 0, 0, 0]}, "To": {"Condition": 24576}},
                            {"From": {"Condition": 20480, "Args": [99, 0, 0, 0]}, "To": {"Condition": 24576}},
                            {"From": {"Condition": 8304}, "To": {"Condition": 12288, "Args": [-1, 0, 0, 0]}}]}]},
                       {"ActionList": [{"AIAction": 4}]})");
        // A fallback is taken only when nothing else is open
        add("fallback", R"({"TransList": [{"NextId": 1, "Weight": 0}, {"NextId": 2}]},
                           {"ActionList": [{"AIAction": 4}]}, {"ActionList": [{"AIAction": 1}]})");
        content.Add("data/ai/written.json", R"({"class": "AISaveDataDevelop", "FirstNodeName": "charge", "NodeList": [
            {"Name": "strike", "ActionList": [{"AIAction": 1}]}, {"Name": "charge", "ActionList": [{"AIAction": 4}]}]})");
        content.Add("data/ai/nameless.json", R"({"class": "AISaveDataDevelop", "_FirstNodeIndex": 1, "NodeList": [
            {"ActionList": [{"AIAction": 1}]}, {"ActionList": [{"AIAction": 4}]}, {"ActionList": [{"AIAction": 1}]}]})");
        // After the switch the rest of the node still runs, then the other graph begins
        add("switch", R"({"ActionList": [{"AIAction": 512, "Args": [9, 0, 0, 0]}, {"AIAction": 1}]})");
        content.Add("data/ai/AIConfig.json",
                    R"({"class": "AIConfig", "AISwitchTable": [{"Name": "astray", "Id": 9}]})");
        return content;
    }

    static Routine Prepare(Ref<BattleManager> battle) { co_yield battle->Initialize(); }

    Type Choose(const std::string& graph) {
        team.command->CancelReservation();
        team.aiEngine->LoadAI(graph, true);
        team.aiEngine->Execute();
        return team.command->CurrentCommand().commandType;
    }

    TestEngine engine{BattleTypes(), WithGraphs()};
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    TeamManager& team = *battle.enemyTeam;
};

TEST_F(AIEngineTest, GraphsChooseWhatIsAllowed) {
    AddDataBase(engine);
    const CharacterMasterProxy fighter = CharacterMasterProxy::OfStory(101004001);
    battle.SetBattleSetting(
        {.playerTeam = {.battleCharacters = {fighter}}, .enemyTeam = {.battleCharacters = {fighter}}});
    battle.StartCoroutine(Prepare(&battle));
    engine.Run(5);
    team.status->variableTeamStatus.SetCosmo(CosmoType::A, 1);

    EXPECT_EQ(Choose("last_wins"), Type::Charge) << "skill C is refused without cosmos";
    EXPECT_EQ(Choose("astray"), Type::Charge);
    EXPECT_EQ(Choose("sums"), Type::Charge);
    EXPECT_EQ(Choose("fallback"), Type::ChargeSkill);
    EXPECT_EQ(Choose("switch"), Type::Charge);
    EXPECT_EQ(Choose("written"), Type::Charge) << "it says where it begins";
    EXPECT_EQ(Choose("nameless"), Type::Charge);
    team.status->variableTeamStatus.SetCosmo(CosmoType::B, 1); // for a skill that could cost a beginner his turn
    for (const int cosmos : {1, 0}) {
        team.status->variableTeamStatus.SetCosmo(CosmoType::A, cosmos);
        for (const char* const beginners : {"Tutorial01", "Tutorial02"})
            EXPECT_EQ(Choose(beginners), cosmos > 0 ? Type::ChargeSkill : Type::Charge) << beginners;
    }
    EXPECT_TRUE(engine.Log().empty());
    EXPECT_EQ(Choose("circle"), Type::Charge);
    EXPECT_EQ(engine.Log().size(), 1U) << "it goes round in circles";
}

}
