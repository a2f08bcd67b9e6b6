#pragma once

#include "battle/flow/FlowBase.hpp"
#include "engine/core/Routines.hpp"

#include <map>
#include <memory>

struct BattleSetting;

/// The phases by their numbers.
using FlowTable = std::map<int, std::shared_ptr<FlowBase>>;

/// Empty for a kind of battle that has no phases: it ends as soon as it begins.
FlowTable MakeFlowTable(const BattleSetting& setting);

/// Runs one phase after the other. The battle ends with the first number that has no phase.
class FlowManager {
public:
    enum FlowSection {
        Invalid = -1,
        Preload,
        Init,
        Start,
        Restore,
        Fadein,
        IntroDemo,
        IntroStory,
        Ready,
        Fight,
        StandbyBegin,
        StandbyPhase,
        StandbyEnd,
        CommandBegin,
        CommandPhase,
        CommandEnd,
        ActionsBegin,
        ActionsPhase,
        ActionsEnd,
        TurnEnd,
        Finish,
        OutroStory,
        Result,
        Terminate,
        Reset
    };

    explicit FlowManager(FlowTable flowObjs = {}) : flowObjs(std::move(flowObjs)) {}

    void Transition(int nextFlow, BattleManager& mgr);
    /// The first phase of this role. Where the battle has none it ends in order.
    void TransitionByRole(FlowRole role, BattleManager& mgr);
    void End(BattleManager& mgr);

    FlowRole currentFlowRole() const {
        return currentBattleFlowObj ? currentBattleFlowObj->flowRole() : FlowRole::None;
    }

private:
    Routine HandleUpdateFlow(Ref<BattleManager> mgr);

    FlowTable flowObjs;
    int currentFlow = Invalid;
    int flowTransitionCount = 0;
    std::shared_ptr<FlowBase> currentBattleFlowObj;
    RoutineHandle flowUpdateHandler;
};
