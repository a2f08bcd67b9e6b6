#pragma once

#include "engine/sound/Mixer.hpp"

/// The machine's loudspeaker. It asks the mixer for samples on a thread of its own.
class SoundDevice {
public:
    /// Throws when the machine has none.
    explicit SoundDevice(Mixer& mixer);
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;
    ~SoundDevice();

private:
    std::uint32_t id = 0;
};
