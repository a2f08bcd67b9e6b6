#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

/// Sampled sound, of one channel or of two that take turns.
struct Wave {
    int rate = 0; // moments a second
    int channels = 1;
    std::vector<std::int16_t> samples;

    std::int64_t Length() const { return static_cast<std::int64_t>(samples.size()) / channels; }
};

/// One moment of what is heard.
struct StereoSample {
    float left = 0, right = 0;
};

/// The mixer's moments a second: 48 a millisecond.
inline constexpr int MIX_RATE = 48000;
