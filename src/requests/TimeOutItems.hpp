#pragma once

#include "engine/core/Routine.hpp"

#include <cstdint>

/// The time-limited stamina items that the player holds. The server keeps a copy of the list for his other devices.
struct TimeOutItems {
    static void RemoveData(std::int32_t id);
    /// Fills an empty list.
    static Routine GetData();
    /// Sends a list that has changed.
    static Routine SetData();
};
