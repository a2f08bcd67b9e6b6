#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "shell/dialogs/Question.hpp"

/// Two players who have lost each other may both be told that they have won. The server makes a draw of it, also for
/// the one who has seen his victory already.
struct DoubtedVictory {
    /// Over whom the player had won, if the server has taken that back and he doesn't know it yet. Asks the server.
    static Routine Find(CallbackOf<const std::string&> found);
    static Question Tell(const std::string& name);
};
