#pragma once

#include "protocol/api/Users.hpp"

namespace StandIn {

/// What battles take. It comes back by itself, point by point. Times are Unix milliseconds.
struct Stamina {
    static constexpr std::int64_t HEALING_SECONDS = 300;

    std::int32_t max = 100, tankMax = 200;
    std::int64_t fullAt = 0;
    std::int32_t tank = 30;      // kept for later
    std::int32_t recoveries = 0; // for stones, on the game day
    std::int64_t gameDay = 0;    // of the last one
    FIELDS(max, tankMax, fullAt, tank, recoveries, gameDay)

    std::int32_t RecoveriesOn(std::int64_t now) const; // today

    /// Each level of the player adds a point, each tenth ten to the tank.
    void GrowWith(std::int32_t playerLevel);

    std::int32_t Current(std::int64_t now) const;
    /// Refuses when there is less.
    void Spend(std::int64_t points, std::int64_t now);
    /// What is too much goes into the tank, as far as that has room.
    void Add(std::int64_t points, std::int64_t now);
    Zephyk::Api::StaminaInfo Info(std::int64_t now) const;
};

}
