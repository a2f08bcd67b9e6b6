#pragma once

#include <cstdint>
#include <optional>
#include <vector>

/// A character whose letters the last draw has brought. One may come several times.
struct DrawnCharacter {
    std::int32_t id = -1;
    std::int32_t letters = 0;           // that came this time
    std::optional<std::int32_t> before; // the player had so many; unknown when the server said nothing of him
    std::int32_t total = 0;             // of all times in this draw
    bool isNew = false;                 // the first time, and the player didn't know him
    bool isLast = false;                // the last time

    /// In the order in which they came.
    static std::vector<DrawnCharacter> All();
};
