#pragma once

#include "battle/team/TeamInfo.hpp"

/// How a battle is won, beyond beating every enemy.
struct SWinLossCondition {
    enum class Conditions { None = -1, Normal, AllKill, Survival, Sharpen };

    Conditions conditions = Conditions::Normal;
    std::int32_t survivalTime = 0;               // Survival: the turn to reach
    std::int32_t sharpenEnemyId = 0;             // Sharpen: the character to bring down
    std::int32_t sharpenHealthRatePermyriad = 0; // Sharpen: to this rate, in ten-thousandths
};

/// Everything that a battle is made of: who fights, and by which rules.
struct BattleSetting {
    enum class Mode { Story, Online, Preview, Tutorial, Test, AssetProfile };

    struct Spec {
        Mode mode = Mode::Story;
        std::int32_t lastTurn = 0;    // below 0: no limit; 0: the default
        std::int32_t timeLimit = 0;   // seconds to choose a command; as above
        std::int32_t supplyCosmo = 7; // each turn
    };

    TeamInfo playerTeam, enemyTeam;
    Spec spec;
    bool playerInitiative = true; // the player has it on odd turns, else on even ones
    SWinLossCondition winLossCondition;
};
