#pragma once

#include "battle/BattleManager.hpp"
#include "battle/statistics/Stats.hpp"

/// A battle that is over, for missions, challenges and events that ask what happened in it.
struct FoughtBattle {
    /// Valid as long as the battle is there.
    static FoughtBattle Of(const BattleManager& battle);

    const BattleSetting& setting;
    BattleManager::Result result = BattleManager::Result::Lose;
    // Guided battles have none: they count for nothing.
    const Stats::Manager* player = nullptr;
    const Stats::Manager* opponent = nullptr;
    std::int32_t remainingTurns = 1000; // that much without a limit
    std::int32_t playerAlive = 0;       // characters of the player who still stand

    bool IsWon() const { return result == BattleManager::Result::Win; }
};
