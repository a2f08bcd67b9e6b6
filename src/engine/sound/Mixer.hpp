#pragma once

#include "engine/sound/Echo.hpp"
#include "engine/sound/Voice.hpp"

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>

using PlaybackId = std::uint32_t;

/// Adds up the voices. The sound device calls Mix on its own thread, everything else belongs to the main thread. The
/// lock is held for 5 ms of sound at a time, and voices are made and freed outside of it.
class Mixer {
public:
    struct State {
        std::int64_t position; // in moments
        int block;
        float loudness, peak;
        bool isPaused;
    };

    Mixer() : buses(BUS_COUNT) {}

    /// Until then what is sent to the bus is not heard.
    void SetEcho(const Echo::Settings& settings);

    void Start(PlaybackId id, Voice voice);
    void Mix(std::span<StereoSample> out);
    /// Neither a voice nor an echo.
    bool IsSilent() const;

    /// Changes a voice, unless it is over.
    template <class Call>
    void Change(PlaybackId id, Call change) {
        const std::lock_guard lock(mutex);
        if (const auto voice = voices.find(id); voice != voices.end() && !voice->second.IsOver())
            change(voice->second);
    }

    /// Nothing once the voice is over.
    std::optional<State> Find(PlaybackId id) const;

    /// Frees the memory of the voices that are over.
    void FreeSilent();

private:
    static constexpr std::size_t SLICE = 256;
    using Slice = std::array<StereoSample, SLICE>;

    struct Bus {
        std::optional<Echo> echo;
        Slice input{};
        bool isFed = false;
    };

    void MixSlice(std::span<StereoSample> out);
    void Send(std::span<const StereoSample> samples, const VoiceLevel& level);

    mutable std::mutex mutex;
    std::map<PlaybackId, Voice> voices;
    std::vector<Bus> buses;
    Slice rendered;
};
