#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"

struct FoughtBattle;

/// What may have cost the player a battle. The server counts each by its name.
enum class TutorialResultLoseStatus {
    None,
    lose_tutorial_001, // the enemy's level
    lose_tutorial_002, // skills that were never trained
    lose_tutorial_003, // a character that has outgrown its board
    lose_tutorial_004, // attributes
    lose_tutorial_005, // nothing to wear
    lose_tutorial_006  // equipment that was never improved
};

/// Advice for whoever has lost for the same reason again and again.
struct LosingHelp {
    /// Notes what may have cost this battle. The battle needn't stay.
    static Routine ReasonForLosing(const FoughtBattle& battle);
    /// The advice that is due now.
    static TutorialResultLoseStatus GetTutorialResultLoseStatus();
    /// It was given: the server counts from 0 again.
    static Routine Reset(TutorialResultLoseStatus status);
    /// Gives the advice that is due, if there is any. Tells when the player follows it: then he is on his way.
    static Routine Show(Callback followed);
};
