#pragma once

#include "engine/sound/Wave.hpp"

#include <memory>
#include <string>

/// A recording as it lies in a file, such as Ogg, FLAC or WAV.
class SoundFile {
public:
    explicit SoundFile(std::string bytes) : bytes(std::make_shared<const std::string>(std::move(bytes))) {}

    /// A part of it, or all from `begin` on when the length is 0. Throws when this is no sound file.
    std::shared_ptr<Wave> Open(std::int64_t begin, std::int64_t length) const;

private:
    std::shared_ptr<const std::string> bytes;
};
