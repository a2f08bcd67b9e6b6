#pragma once

#include "battle/rules/ConditionFlag.hpp"
#include "battle/sequence/ReservedInfo.hpp"
#include "engine/core/Object.hpp"

#include <string>

class TeamManager;

namespace Sequence {

/// What a side has decided for a turn.
struct PhaseInput {
    std::int32_t decidedTurn = 0;
    std::int32_t commandPriority = 0;
    ReservedInfo command;
    // After ties were broken. An online battle waits until both clients say the same.
    std::int32_t decidePriority = 0;
    bool judgmentGame = false; // the tie is settled by the mini-game

    bool IsDecideInput(std::int32_t turn) const { return decidedTurn == turn && ::IsDecideInput(command.commandType); }
};

/// One side's input, and when it acts.
struct ControlInfo {
    Ref<TeamManager> team;
    std::int32_t inputTurn = 0; // whose input is being collected
    PhaseInput input;
    std::int32_t verifyDecidePriolity = 0; // as this client has it; above 0 while the side still has something to do
    bool verifyJudgmentGame = false;
};

/// One side's part of an action.
struct ResultAction {
    bool isSucceed = false; // it performs the action
    std::string actionName; // that its character plays; empty for none
    HitResult hitResult = HitResult::None;
    ConditionFlag conditionFlag;
    std::int32_t changeIndex = -1;  // who comes onto the field
    std::int32_t supportIndex = -1; // who stands in
};

/// What an action comes to.
struct Result {
    ResultAction playerAction, enemyAction;
};

}
