#include "engine/sound/Wave.hpp"

#include <algorithm>
#include <stdexcept>
#include <string>

StereoSample Turned(float volume, float pan) {
    return {volume * std::clamp(1 - pan, 0.0f, 1.0f), volume * std::clamp(1 + pan, 0.0f, 1.0f)};
}

Wave::Wave(int rate, int channels, std::int64_t length, Source source, std::int64_t ringing)
    : rate(rate), channels(channels), length(length), ringing(ringing), source(std::move(source)) {
    constexpr std::int64_t LONGEST_SECONDS = 30 * 60; // what a broken file claims may be longer
    if (length < 0 || length + ringing > LONGEST_SECONDS * rate)
        throw std::runtime_error("wave of " + std::to_string(length) + " moments");
    samples.reserve(static_cast<std::size_t>((length + ringing) * channels));
}

const std::int16_t* Wave::ReadTo(std::int64_t end) {
    constexpr std::int64_t PIECE = 2048;
    const std::int64_t read = static_cast<std::int64_t>(samples.size()) / channels;
    if (end > read) {
        samples.resize(static_cast<std::size_t>(std::min(std::max(end, read + PIECE), length + ringing) * channels));
        source(std::span(samples).subspan(static_cast<std::size_t>(read * channels)));
    }
    return samples.data();
}
