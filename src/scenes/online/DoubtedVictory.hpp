#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "shell/dialogs/Question.hpp"

/// Two players who have lost each other may both be told that they have won. The server makes a draw of it,
/// unless the player had felled more. That also holds for the one who has seen his victory already.
struct DoubtedVictory {
    std::string name;                             // over whom the player had won
    Zephyk::Api::BattleResultForZephykApi result; // in place of it
    bool isLast;                                  // of his battles

    /// If the server has taken one back and he doesn't know it yet. Asks the server.
    static Routine Find(CallbackOf<const DoubtedVictory&> found);
    /// The same, and tells the player.
    static Routine FindAndTell();
    Question Tell() const;
};
