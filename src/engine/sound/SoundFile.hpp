#pragma once

#include "engine/sound/Wave.hpp"

#include <string>

/// A recording as it lies in a file, such as Ogg, FLAC or WAV.
class SoundFile {
public:
    explicit SoundFile(std::string bytes) : bytes(std::move(bytes)) {}

    /// Decodes a part of it, or all from `begin` on when the length is 0. Throws when this is no sound file.
    Wave Read(std::int64_t begin, std::int64_t length) const;

private:
    const std::string bytes;
};
