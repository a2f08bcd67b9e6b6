#pragma once

#include "battle/flow/FlowManager.hpp"

class CharacterBase;

/// Decides whether the battle is over, or else ages what affects the characters.
class Flow_TrunEnd : public FlowOf<FlowRole::TurnEnd> {
public:
    Flow_TrunEnd() : FlowOf(FlowManager::StandbyBegin) {}
    bool isNextFlowSync() const override { return nextFlow == FlowManager::StandbyBegin; }
    bool isVerifyCheckHealth() const override { return true; }
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    static Routine AnnounceEnd(Ref<BattleManager> mgr);
};

/// Says for whom the battle is over, and covers it.
class Flow_Finish : public FlowOf<FlowRole::Finish> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// The winner cheers, and the player is told how it ended. He goes on with a tap, or by himself after the fanfare.
class Flow_Result : public FlowOf<FlowRole::Result> {
public:
    using FlowOf::FlowOf;
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    /// Nobody when the battle is drawn, or when nobody is left.
    static Ref<CharacterBase> ShowWinner(const BattleManager& mgr);
    static Routine WaitForPlayer(Ref<BattleManager> mgr, Ref<CharacterBase> winner);
};

/// The last phase. It waits for a menu that is still open.
class Flow_Terminate : public FlowOf<FlowRole::Terminate> {
public:
    Flow_Terminate() : FlowOf(FlowManager::Invalid) {}
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// The battle begins again.
class Flow_Reset : public FlowOf<FlowRole::Reset> {
public:
    using FlowOf::FlowOf;
    void OnStart(BattleManager& mgr) override;
};
