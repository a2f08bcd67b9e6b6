#pragma once

#include <cstdint>
#include <numbers>
#include <random>

constexpr float PI = std::numbers::pi_v<float>;

/// From 0 at a to 1 at b, without an edge at either.
float Soft(float a, float b, float x);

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
