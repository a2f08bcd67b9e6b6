#pragma once

#include "battle/flow/FlowBase.hpp"

class CharacterBase;

// From the first frame to the first turn.

/// Here the record of a battle begins.
class Flow_Preload : public FlowOf<FlowRole::Preload> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
};

using Flow_Init = FlowOf<FlowRole::Init>;
using Flow_Restore = FlowOf<FlowRole::Restore>;

/// A battle that is taken up again has no entry.
class Flow_Fadein : public FlowOf<FlowRole::Fadein> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
};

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
    void Hide(CharacterBase& chara) const;

    bool isSkipped = false;
};

/// A scene that is told before the battle or after it, while the battle stands still.
class Flow_StoryDemo : public FlowBase {
public:
    Flow_StoryDemo(int nextFlow, std::int32_t storyDemoId) : FlowBase(nextFlow), storyDemoId(storyDemoId) {}
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    const std::int32_t storyDemoId; // below 0: none
};

/// Before it, a guided battle says what it is about.
class Flow_IntroStory : public Flow_StoryDemo {
public:
    using Flow_StoryDemo::Flow_StoryDemo;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// In place of a battle: the player's character shows one of its skills. A tap ends it.
class Flow_Preview : public FlowBase {
public:
    using FlowBase::FlowBase;
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    static Routine PlaySkill(Ref<BattleManager> mgr);
};
