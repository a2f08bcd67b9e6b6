#pragma once

#include "battle/ai/AIEngine.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

/// Two story characters against one, in which nobody plays anything. Each frame takes half a second.
class BattleTest : public testing::Test, IEventListener {
protected:
    static constexpr std::int32_t FOE = 101004001;

    BattleTest() {
        AddDataBase(engine);
        battle.RegisterEventListener(*this, EventParam::Flow, EventPriority::Lowest);
        battle.onTerminateBattle.Add(Bound(&battle, [this] { hasEnded = true; }));
        setting.playerTeam.battleCharacters = {CharacterMasterProxy::OfStory(FOE), CharacterMasterProxy::OfStory(FOE)};
        setting.enemyTeam.battleCharacters = {CharacterMasterProxy::OfStory(FOE)};
        setting.spec.timeLimit = -1;
        battle.enemyTeam->aiEngine->SetEnabled(false); // the test plays it
    }

    void Begin() {
        battle.SetBattleSetting(setting);
        battle.StartCoroutine(Prepare(&battle));
    }
    void Run(int frames) {
        for (int frame = 0; frame < frames && !hasEnded; frame++)
            engine.GetApplication().Step(0.5);
    }
    void RunTo(FlowRole role) {
        for (int frame = 0; frame < 100 && battle.currentFlowRole() != role; frame++)
            Run(1);
        ASSERT_EQ(battle.currentFlowRole(), role);
    }
    CommandLauncher& Player() { return *battle.playerTeam->command; }
    CommandLauncher& Enemy() { return *battle.enemyTeam->command; }

    void OnReceiveEvent(const EventParam& param) override { roles.push_back(param.flow); }

    static Routine Prepare(Ref<BattleManager> battle) {
        co_yield battle->Initialize();
        battle->StartBattleFlow();
    }

    TestEngine engine{BattleTypes(), BareBattleContent()};
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    BattleSetting setting;
    std::vector<FlowRole> roles;
    bool hasEnded = false;
};
