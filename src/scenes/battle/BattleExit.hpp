#pragma once

#include <cstdint>

/// The way back from a battle of the story.
struct BattleExit {
    /// To the list from which it was chosen, as the player left it. Where that is closed by now, to the story's top, or
    /// home when a ranking event is over. A new player goes on with his tutorial.
    static void Go(std::int32_t storyMasterId);
    /// From a battle against another player. False when another change is on its way.
    static bool GoOnline();
};
