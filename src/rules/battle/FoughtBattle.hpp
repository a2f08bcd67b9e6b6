#pragma once

#include "rules/battle/BattleDefinitions.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/Stats.hpp"

class BattleManager;

/// A battle that is over, for missions, challenges and events that ask what happened in it.
struct FoughtBattle {
    /// Valid as long as the battle is there.
    static FoughtBattle Of(const BattleManager& battle);

    const BattleSetting& setting;
    BattleResult result = BattleResult::Lose;
    // Guided battles have none: they count for nothing.
    const Stats::Manager* player = nullptr;
    const Stats::Manager* opponent = nullptr;
    std::int32_t remainingTurns = 1000; // that much without a limit
    std::int32_t playerAlive = 0;       // characters of the player who still stand

    bool IsWon() const { return result == BattleResult::Win; }
};
