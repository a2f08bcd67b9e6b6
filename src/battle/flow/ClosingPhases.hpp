#pragma once

#include "battle/flow/FlowManager.hpp"

/// Decides whether the battle is over, or else ages what affects the characters.
class Flow_TrunEnd : public FlowOf<FlowRole::TurnEnd> {
public:
    Flow_TrunEnd() : FlowOf(FlowManager::StandbyBegin) {}
    bool isNextFlowSync() const override { return nextFlow == FlowManager::StandbyBegin; }
    bool isVerifyCheckHealth() const override { return true; }
    void OnStart(BattleManager& mgr) override;
};

/// Says for whom the battle is over.
class Flow_Finish : public FlowOf<FlowRole::Finish> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
};

/// Tells the player how it ended.
class Flow_Result : public FlowOf<FlowRole::Result> {
public:
    using FlowOf::FlowOf;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

using Flow_Terminate = FlowOf<FlowRole::Terminate>;

/// The battle begins again.
class Flow_Reset : public FlowOf<FlowRole::Reset> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
};
