#pragma once

#include "engine/core/Routine.hpp"

/// Battles against others of whose end the server hasn't heard: the app was closed, or the server couldn't take it.
struct UntoldBattles {
    /// The player's standing depends on a rated one.
    static bool HasRated();
    // Both tell the server, and the player what has come of it. A rated one that was broken off is lost.
    static Routine TellRated();
    static Routine TellFriendly();
};
