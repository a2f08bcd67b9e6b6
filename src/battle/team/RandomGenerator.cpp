#include "battle/team/RandomGenerator.hpp"

#include "engine/math/Exact.hpp"

#include <cstdlib>
#include <limits>
#include <stdexcept>

namespace {

constexpr std::int32_t MODULUS = std::numeric_limits<std::int32_t>::max();
constexpr std::int32_t SEED = 161'803'398;

/// The difference of two states, in the range of states.
std::int32_t Subtract(std::int32_t left, std::int32_t right) {
    const auto difference = std::int32_t(std::uint32_t(left) - std::uint32_t(right));
    return difference < 0 ? std::int32_t(std::uint32_t(difference) + std::uint32_t(MODULUS)) : difference;
}

}

RandomGenerator::RandomGenerator(std::int32_t seed) : seed(seed) {
    const std::int32_t subtraction = seed == std::numeric_limits<std::int32_t>::min() ? MODULUS : std::abs(seed);
    std::int32_t last = SEED - subtraction, next = 1;
    states[55] = last;
    for (std::size_t i = 1; i < 55; i++) {
        std::int32_t& state = states[21 * i % 55];
        state = next;
        next = Subtract(last, next);
        last = state;
    }
    for (int pass = 0; pass < 4; pass++)
        for (std::size_t i = 1; i < 56; i++)
            states[i] = Subtract(states[i], states[1 + (i + 30) % 55]);
}

std::int32_t RandomGenerator::InternalSample() {
    const auto following = [](std::size_t index) { return index + 1 == 56 ? 1 : index + 1; };
    read = following(read);
    second = following(second);
    auto sample = std::int32_t(std::uint32_t(states[read]) - std::uint32_t(states[second]));
    if (sample == MODULUS)
        sample--;
    if (sample < 0)
        sample = std::int32_t(std::uint32_t(sample) + std::uint32_t(MODULUS));
    return states[read] = sample;
}

double RandomGenerator::Sample() {
    return InternalSample() * (1.0 / MODULUS);
}

std::int32_t RandomGenerator::Next(std::int32_t min, std::int32_t max) {
    count++;
    if (min > max)
        throw std::invalid_argument("a random number from " + std::to_string(min) + " to " + std::to_string(max));
    const std::int64_t range = std::int64_t(max) - min;
    if (range <= MODULUS)
        return std::int32_t(Sample() * double(range)) + min;
    // One sample has too few values.
    double wide = InternalSample();
    if (InternalSample() % 2 == 0)
        wide = -wide;
    return std::int32_t(std::int64_t((wide + (MODULUS - 1)) / (2.0 * MODULUS - 1) * double(range)) + min);
}

double RandomGenerator::NextDouble() {
    count++;
    return Sample();
}

float RandomGenerator::NextPercent(std::int32_t min, std::int32_t max, int decimalPlace) {
    const auto scale = std::int32_t(Exact::Pow(10, decimalPlace));
    const auto drawn = float(Next(min * scale, max * scale));
    return float(Exact::Pow(10, -decimalPlace)) * (drawn * 0.01f);
}

bool RandomGenerator::NextSuccess(double probability) {
    return probability > 0 && NextDouble() <= probability;
}
