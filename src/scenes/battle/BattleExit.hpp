#pragma once

#include <cstdint>

/// The way back from a battle of the story.
struct BattleExit {
    /// To the list from which it was chosen, if it still stands there; else to what lies before that.
    static void Go(std::int32_t storyMasterId);
};
