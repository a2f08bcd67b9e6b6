#pragma once

#include "engine/core/Routine.hpp"

/// Battles bring equipment, so nobody begins one without room for it.
struct EquipmentRoom {
    static bool IsFull();
    /// Tells the player, and leads him to where he can part with some.
    static Routine AskToMakeRoom();
};
