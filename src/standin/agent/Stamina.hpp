#pragma once

#include "protocol/api/Users.hpp"

namespace StandIn {

/// What story battles cost. Only the time at which it will be full is kept, as clients do.
struct Stamina {
    static constexpr std::int16_t MOST = 100;
    static constexpr std::int64_t RECOVERY = 300'000; // milliseconds for a point, as the design tables say

    std::int64_t fullAt = 0;
    std::int16_t subtank = 50, recoveries = 0;

    std::int16_t At(std::int64_t now) const;
    /// Refuses when there is less.
    void Spend(std::int64_t points, std::int64_t now);
    void Recover(std::int64_t points, std::int64_t now);
    Zephyk::Api::StaminaInfo InfoAt(std::int64_t now) const;
};

}
