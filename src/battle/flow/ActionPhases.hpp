#pragma once

#include "battle/flow/FlowUntil.hpp"

class CharacterBase;
class TeamManager;
class VariableCharacterStatus;

/// The order of the turn's actions is agreed upon. An online battle ends here when a side lets its time run out again.
class Flow_ActionsBegin : public FlowUntil<FlowRole::ActionsBegin, EventParam::ActionsDecided> {
public:
    Flow_ActionsBegin() : FlowUntil(FlowManager::ActionsPhase) {}
    Routine OnUpdate(Ref<BattleManager> mgr) override;
};

/// One action is played, until it is over or somebody falls.
class Flow_ActionsPhase : public FlowUntil<FlowRole::ActionsPhase, EventParam::ActionDone | EventParam::CharacterDied> {
public:
    Flow_ActionsPhase() : FlowUntil(FlowManager::ActionsEnd) {}
};

/// Settles who leaves the field after an action, and who takes the place. The next action follows, or the turn's end.
class Flow_ActionsEnd : public FlowOf<FlowRole::ActionsEnd> {
public:
    Flow_ActionsEnd() : FlowOf(FlowManager::TurnEnd) {}
    void OnStart(BattleManager& mgr) override;
    Routine OnUpdate(Ref<BattleManager> mgr) override;
    void OnEnd(BattleManager& mgr) override;

private:
    /// A side as the action left it.
    struct Side {
        Ref<TeamManager> team;
        int charaIndex;      // who was on the field
        bool isForceChanged; // and must leave it
        bool isAttacker;

        bool HasFallen() const;
    };

    static Side MakeSide(TeamManager& team, bool isAttacker);
    static Routine WaitDeadAndForceChangedFlow(Side side);
    static void PlayChangedFlow(const Side& side, bool wasAttack, bool opponentForceChanged);

    std::vector<Side> sides; // the player's first
    bool isAllKill = false;  // nobody is left on a side
    bool isCurrentActionAttackType = false;
};
