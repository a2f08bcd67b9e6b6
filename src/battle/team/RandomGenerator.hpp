#pragma once

#include <array>
#include <cstdint>

/// The dice of one side. Both players' clients seed them alike and draw in the same order, so they fight the same
/// battle. Every draw counts, however many samples it takes.
class RandomGenerator {
public:
    explicit RandomGenerator(std::int32_t seed);

    std::int32_t Seed() const { return seed; }
    std::uint32_t Count() const { return count; }
    /// Tells two generators apart that have drawn differently.
    std::int32_t LastSample() const { return states[read]; }

    /// At least min and below max, which may equal it. Throws when max is smaller.
    std::int32_t Next(std::int32_t min, std::int32_t max);
    /// Below 1.
    double NextDouble();

    /// A factor: from 95 to 105 with 2 places it is 0.95 to 1.05, in steps of 0.0001.
    float NextPercent(std::int32_t min, std::int32_t max, int decimalPlace);
    /// Draws nothing at 0 or less, but does at 1 and more.
    bool NextSuccess(double probability);

private:
    std::int32_t InternalSample();
    double Sample();

    std::int32_t seed;
    std::uint32_t count = 0;
    std::array<std::int32_t, 56> states{}; // the first is never used
    std::size_t read = 0, second = 21;
};
