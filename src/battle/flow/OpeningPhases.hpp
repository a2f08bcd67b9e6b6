#pragma once

#include "battle/flow/FlowBase.hpp"

class CharacterBase;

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

/// The player's fighters run in, and the enemies' boss shows himself. A tap skips both.
class Flow_IntroDemo : public FlowBase {
public:
    using FlowBase::FlowBase;
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
    void OnEnd(BattleManager& mgr) override;

private:
    Routine WaitUntilSkipped(Ref<BattleManager> mgr, Ref<CharacterBase> chara);

    bool isSkipped = false;
};

/// What is told before the battle. In others than guided ones that is nothing.
class Flow_IntroStory : public FlowBase {
public:
    using FlowBase::FlowBase;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};
