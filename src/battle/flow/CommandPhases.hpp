#pragma once

#include "battle/flow/FlowUntil.hpp"

/// The time to choose begins.
class Flow_CommandBegin : public FlowOf<FlowRole::CommandBegin> {
public:
    Flow_CommandBegin() : FlowOf(FlowManager::CommandPhase) {}
    void OnStart(BattleManager& mgr) override { mgr.elapsedBattleTime = 0; }
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// Both sides choose what to do.
class Flow_CommandPhase : public FlowUntil<FlowRole::CommandPhase, EventParam::CommandDecided> {
public:
    Flow_CommandPhase() : FlowUntil(FlowManager::CommandEnd) {}
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

class Flow_CommandEnd : public FlowOf<FlowRole::CommandEnd> {
public:
    Flow_CommandEnd() : FlowOf(FlowManager::ActionsBegin) {}
    bool isNextFlowSync() const override { return true; }
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};
