#pragma once

#include <cstdint>
#include <random>

/// Chance that nobody has to repeat: what the computer thinks up, or how fast a gauge swings. Battles that two clients
/// compute draw from their sides' generators instead. Tests can seed it.
class FreeRandom {
public:
    static void Seed(std::uint32_t seed) { source.seed(seed); }

    /// At least min and below max; min when there is nothing in between.
    static std::int32_t Next(std::int32_t min, std::int32_t max) {
        return max <= min ? min : std::uniform_int_distribution(min, max - 1)(source);
    }
    static float Next(float min, float max) { return std::uniform_real_distribution(min, max)(source); }

private:
    static inline std::mt19937 source{std::random_device()()};
};
