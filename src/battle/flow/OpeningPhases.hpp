#pragma once

#include "battle/flow/FlowBase.hpp"

// From the first frame to the first turn.

using Flow_Preload = FlowOf<FlowRole::Preload>;
using Flow_Init = FlowOf<FlowRole::Init>;
using Flow_Restore = FlowOf<FlowRole::Restore>;
using Flow_Fadein = FlowOf<FlowRole::Fadein>;

/// Both players' clients have loaded, and see who fights.
class Flow_Ready : public FlowOf<FlowRole::Ready> {
public:
    using FlowOf::FlowOf;
    bool isNextFlowSync() const override { return true; }
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    static Routine ShowClearCondition(Ref<BattleManager> mgr);
};

class Flow_Fight : public FlowOf<FlowRole::Fight> {
public:
    using FlowOf::FlowOf;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// From its end on the battle counts as begun.
class Flow_Start : public FlowOf<FlowRole::Start> {
public:
    using FlowOf::FlowOf;
    void OnEnd(BattleManager& mgr) override;
};

/// The fighters run in.
class Flow_IntroDemo : public FlowBase {
public:
    using FlowBase::FlowBase;
    void OnEnd(BattleManager& mgr) override;
};

/// A story before or after the battle.
class Flow_StoryDemo : public FlowBase {
public:
    using FlowBase::FlowBase;
};
