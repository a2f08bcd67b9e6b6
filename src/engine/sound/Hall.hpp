#pragma once

#include "engine/sound/Wave.hpp"

#include <array>
#include <span>
#include <vector>

/// The room in which a tune is played: many walls send the sound back, softer and duller each time.
class Hall {
public:
    /// After so many moments nothing is heard any more.
    static constexpr int RINGING = MIX_RATE * 6 / 5;

    explicit Hall(float share);

    void Add(std::span<StereoSample> samples);

private:
    struct Wall {
        std::vector<float> line; // what comes back next
        std::size_t place = 0;
        float dulled = 0;
    };

    std::array<Wall, 8> walls;
    const float share;
};
