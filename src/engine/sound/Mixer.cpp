#include "engine/sound/Mixer.hpp"

#include <algorithm>
#include <cmath>

namespace {

void Add(std::span<const StereoSample> in, float share, std::span<StereoSample> out) {
    for (std::size_t i = 0; i < in.size(); i++) {
        out[i].left += in[i].left * share;
        out[i].right += in[i].right * share;
    }
}

float PeakOf(std::span<const StereoSample> samples) {
    float peak = 0;
    for (const StereoSample& sample : samples)
        peak = std::max({peak, std::abs(sample.left), std::abs(sample.right)});
    return peak;
}

/// Many sounds at once would be cut off at full loudness, which crackles. So the loudest part is bent instead.
float Limit(float sample) {
    constexpr float LOUD = 0.8f, REST = 1 - LOUD;
    const float loudness = std::abs(sample);
    return loudness <= LOUD ? sample : std::copysign(LOUD + REST * std::tanh((loudness - LOUD) / REST), sample);
}

}

void Mixer::SetEcho(const Echo::Settings& settings) {
    const std::lock_guard lock(mutex);
    buses.at(static_cast<std::size_t>(settings.bus)).echo.emplace(settings);
}

void Mixer::Start(PlaybackId id, Voice voice) {
    const std::lock_guard lock(mutex);
    voices.emplace(id, std::move(voice));
}

void Mixer::Mix(std::span<StereoSample> out) {
    while (!out.empty()) {
        const auto slice = out.first(std::min(out.size(), SLICE));
        const std::lock_guard lock(mutex);
        MixSlice(slice);
        out = out.subspan(slice.size());
    }
}

bool Mixer::IsSilent() const {
    const std::lock_guard lock(mutex);
    return voices.empty() &&
           std::ranges::none_of(buses, [](const Bus& bus) { return bus.isFed || (bus.echo && bus.echo->IsRinging()); });
}

void Mixer::MixSlice(std::span<StereoSample> out) {
    std::ranges::fill(out, StereoSample());
    const auto samples = std::span(rendered).first(out.size());
    bool isHeard = false;
    for (auto& [id, voice] : voices) {
        const bool sounds = !voice.IsSilent() && voice.Render(samples);
        voice.peak = sounds ? PeakOf(samples) : 0;
        if (!sounds)
            continue;
        isHeard = true;
        Add(samples, 1, out);
        Send(samples, voice.level);
    }
    for (Bus& bus : buses)
        if (bus.isFed || (bus.echo && bus.echo->IsRinging())) {
            isHeard = true;
            bus.echo->Add(std::span(bus.input).first(out.size()), out);
            bus.input.fill({});
            bus.isFed = false;
        }
    if (!isHeard)
        return; // silence needs no limit
    for (StereoSample& sample : out)
        sample = {Limit(sample.left), Limit(sample.right)};
}

void Mixer::Send(std::span<const StereoSample> samples, const VoiceLevel& level) {
    for (std::size_t i = 0; i < buses.size(); i++)
        if (buses[i].echo && level.sends[i] > 0) {
            Add(samples, level.sends[i], buses[i].input);
            buses[i].isFed = true;
        }
}

std::optional<Mixer::State> Mixer::Find(PlaybackId id) const {
    const std::lock_guard lock(mutex);
    const auto found = voices.find(id);
    if (found == voices.end() || found->second.IsOver())
        return std::nullopt;
    const Voice& voice = found->second;
    return State{voice.Position(), voice.Block(), voice.Loudness(), voice.peak, voice.isPaused};
}

void Mixer::FreeSilent() {
    std::vector<std::map<PlaybackId, Voice>::node_type> silent; // freed after the lock: a wave may be large
    const std::lock_guard lock(mutex);
    for (auto voice = voices.begin(); voice != voices.end();) {
        const auto next = std::next(voice);
        if (voice->second.IsSilent())
            silent.push_back(voices.extract(voice));
        voice = next;
    }
}
