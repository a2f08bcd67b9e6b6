#pragma once

#include "engine/math/Fields.hpp"
#include "engine/sound/Wave.hpp"

#include <span>
#include <vector>

/// The effect of a bus: what comes in comes back again and again, softer each time.
class Echo {
public:
    struct Settings {
        int bus = 0;
        float delay = 0.1f;    // in seconds
        float feedback = 0.4f; // how much of each return is left in the next one
        FIELDS(bus, delay, feedback)
    };

    explicit Echo(const Settings& settings);

    void Add(std::span<const StereoSample> in, std::span<StereoSample> out);

    /// Something will still come back.
    bool IsRinging() const { return quietFor < line.size(); }

private:
    std::vector<StereoSample> line; // what comes back next
    std::size_t place = 0;
    std::size_t quietFor; // moments in which nothing was put on the line
    const float feedback;
};
