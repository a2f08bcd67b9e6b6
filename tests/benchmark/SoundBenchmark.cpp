// What 64 voices cost for a frame of 1/60 s. Aim: below 0.5 ms on one core.

#include "engine/sound/Mixer.hpp"

#include <benchmark/benchmark.h>

#include <numeric>

namespace {

void SixtyFourVoices(benchmark::State& state, int rate, int channels) {
    constexpr int VOICES = 64, FRAMES_A_SECOND = 60;
    Mixer mixer;
    mixer.SetEcho({.bus = 3});
    const auto wave = std::make_shared<Wave>(rate, channels, rate, [](std::span<std::int16_t> samples) {
        std::iota(samples.begin(), samples.end(), std::int16_t(0));
    });
    VoiceLevel level{0.01f, 0.01f, {}};
    level.sends[3] = 0.5f;
    for (PlaybackId id = 1; id <= VOICES; id++)
        mixer.Start(id, Voice({{.tracks = {{wave}}, .repeats = true}}, level, id * 100));
    std::vector<StereoSample> out(MIX_RATE / FRAMES_A_SECOND);
    for ([[maybe_unused]] auto _ : state)
        mixer.Mix(out);
}
BENCHMARK_CAPTURE(SixtyFourVoices, AtTheRateOfTheMixer, MIX_RATE, 1)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(SixtyFourVoices, OfAnotherRateInStereo, 44100, 2)->Unit(benchmark::kMicrosecond);

}

BENCHMARK_MAIN();
