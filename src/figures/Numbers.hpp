#pragma once

#include "engine/math/Vector.hpp"

#include <cstdint>
#include <numbers>
#include <random>

constexpr float PI = std::numbers::pi_v<float>;

/// 0 up to `from`, 1 from `to` on, with a soft start and end.
float Ramp(float from, float to, float value);

/// Always the same number from 0 to 1 for the same two.
float Hash(int x, int y);
/// The same, but it changes softly from one place to the next.
float Noise(float x, float y);

/// What is nowhere quite the same, and yet comes out alike each time.
class Dice {
public:
    explicit Dice(std::uint32_t seed) : numbers(seed) {}

    float operator()() { return static_cast<float>(numbers() % 65536) / 65536; }
    float operator()(float from, float to) { return from + (to - from) * (*this)(); }
    std::size_t Below(std::size_t count) { return numbers() % count; }

private:
    std::mt19937 numbers;
};

/// A colour written as 0xffc860.
constexpr Color Rgb(unsigned value) {
    return {static_cast<float>(value >> 16 & 255) / 255, static_cast<float>(value >> 8 & 255) / 255,
            static_cast<float>(value & 255) / 255, 1};
}
