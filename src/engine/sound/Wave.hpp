#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

/// The mixer's moments a second: 48 a millisecond.
inline constexpr int MIX_RATE = 48000;

/// One moment of what is heard.
struct StereoSample {
    float left = 0, right = 0;
};

/// What each side gets. Turning to one takes from the other.
StereoSample Turned(float volume, float pan);

/// Sampled sound of one channel, or of two that take turns. It is decoded or computed piece by piece as it is played,
/// so that long music starts at once, and kept from then on.
class Wave {
public:
    /// Goes on with the next samples. What it leaves out is silent.
    using Source = std::function<void(std::span<std::int16_t> samples)>;

    /// Throws when it is too long to be kept.
    Wave(int rate, int channels, std::int64_t length, Source source, std::int64_t ringing = 0);

    int Rate() const { return rate; }
    int Channels() const { return channels; }
    std::int64_t Length() const { return length; } // in moments, as all places in it
    /// Moments that follow, and may sound into whatever comes next.
    std::int64_t Ringing() const { return ringing; }

    /// From the beginning to this place at least. Once the wave is with the mixer, only the mixer asks.
    const std::int16_t* ReadTo(std::int64_t end);

private:
    const int rate, channels;
    const std::int64_t length, ringing;
    const Source source;
    std::vector<std::int16_t> samples; // those read so far, in memory for all
};
