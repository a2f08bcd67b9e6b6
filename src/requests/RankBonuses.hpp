#pragma once

#include "engine/core/Routine.hpp"

/// Keeps what the ranks of all characters give to each of them (`UserData::characterBonus`) as the server has it, and
/// tells the missions how many bonuses there are.
struct RankBonuses {
    static Routine Download();
    /// After something that may have raised a rank. New bonuses are marked for the player.
    static Routine Refresh();
};
