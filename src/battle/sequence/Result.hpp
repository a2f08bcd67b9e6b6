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

    bool IsDecideInput(std::int32_t turn) const { return decidedTurn == turn && ::IsDecideInput(command.commandType); }
};

/// One side's input, and when it acts.
struct ControlInfo {
    Ref<TeamManager> team;
    std::int32_t inputTurn = 0; // whose input is being collected
    PhaseInput input;
    std::int32_t verifyDecidePriolity = 0; // above 0 while it still has something to do this turn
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
