#pragma once

#include "battle/flow/FlowManager.hpp"
#include "battle/rules/Condition.hpp"

#include <array>
#include <optional>

class TeamManager;

/// A new turn: both sides get their cosmos.
class Flow_StandbyBegin : public FlowOf<FlowRole::StandbyBegin> {
public:
    Flow_StandbyBegin() : FlowOf(FlowManager::StandbyPhase) {}
    void OnStart(BattleManager& mgr) override;
};

/// Settles what conditions do between two turns: slip damage, the deaths that it brings, regeneration, and who can't
/// act. Then the abilities of the standby work.
class Flow_StandbyPhase : public FlowOf<FlowRole::StandbyPhase> {
public:
    Flow_StandbyPhase() : FlowOf(FlowManager::StandbyEnd) {}
    bool isNextFlowSync() const override { return nextFlow == FlowManager::Finish; }
    bool isVerifyCheckHealth() const override { return true; }
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    /// A side, with the character that was on the field at the beginning.
    struct Side {
        Ref<TeamManager> team;
        int charaIndex;
    };

    static Routine ShowTurn(Ref<BattleManager> mgr);
    Routine ShowConditionFlow(Ref<BattleManager> mgr);
    static Routine ShowSlipDamages(Ref<BattleManager> mgr, std::array<Side, 2> sides);
    static void ApplySlipDamage(BattleManager& mgr, const Side& side, Btl::Condition kind);
    static void TriggerDeaths(BattleManager& mgr);
    Routine ShowDeaths(Ref<BattleManager> mgr);
    /// False when nothing lets the character do so.
    static bool Regenerate(const Side& side);
    /// A pose; idle without a condition.
    static void PlayConditionAction(TeamManager& team, std::optional<Btl::Condition> condition);
};

class Flow_StandbyEnd : public FlowOf<FlowRole::StandbyEnd> {
public:
    Flow_StandbyEnd() : FlowOf(FlowManager::CommandBegin) {}
    bool isNextFlowSync() const override { return true; }
    void OnStart(BattleManager& mgr) override;
};
