#pragma once

#include "engine/core/Routine.hpp"
#include "rules/battle/BattleDefinitions.hpp"

#include <memory>

class BattleManager;

/// A phase of the battle. It lives as long as the battle and can be entered every turn.
class FlowBase : public std::enable_shared_from_this<FlowBase> {
public:
    explicit FlowBase(int nextFlow) : nextFlow(nextFlow) {}
    virtual ~FlowBase() = default;

    virtual FlowRole flowRole() const { return FlowRole::None; }
    /// At its end two clients wait for each other, and may compare their sides' health.
    virtual bool isNextFlowSync() const { return false; }
    virtual bool isVerifyCheckHealth() const { return false; }
    /// Before and after everyone hears of the phase.
    virtual void OnInit(BattleManager&) {}
    virtual void OnStart(BattleManager&) {}
    /// The phase ends with this routine, in the same frame.
    virtual Routine OnUpdate(Ref<BattleManager> mgr);
    virtual void OnEnd(BattleManager&) {}

    int nextFlow; // read when the phase ends
};

/// A phase of this role.
template <FlowRole ROLE>
class FlowOf : public FlowBase {
public:
    using FlowBase::FlowBase;
    FlowRole flowRole() const override { return ROLE; }
};
