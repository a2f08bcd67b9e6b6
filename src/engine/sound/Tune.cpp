#include "engine/sound/Tune.hpp"

#include "engine/sound/Hall.hpp"
#include "engine/sound/Score.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <optional>
#include <span>
#include <stdexcept>

namespace {

constexpr float PI = std::numbers::pi_v<float>;

constexpr float HIGHEST = 20000; // that anybody hears

/// One swing of a tone, to be read at any speed.
constexpr std::size_t SWING_SIZE = 1024;
using Swing = std::array<float, SWING_SIZE + 1>;

/// What is left of a note when it counts as over.
constexpr float INAUDIBLE = 0.003f;

Swing MakePlainSwing() {
    Swing swing;
    for (std::size_t i = 0; i < swing.size(); i++)
        swing[i] = std::sin(2 * PI * static_cast<float>(i) / SWING_SIZE);
    return swing;
}

Swing MakeSwing(std::span<const float> tones) {
    static const Swing PLAIN = MakePlainSwing();
    Swing swing{};
    for (std::size_t tone = 0; tone < tones.size(); tone++)
        for (std::size_t i = 0; i < swing.size(); i++)
            swing[i] += tones[tone] * PLAIN[(tone + 1) * i % SWING_SIZE];
    return swing;
}

/// Weakens what is far from a frequency.
class Filter {
public:
    void MoveTo(float frequency, float focus) {
        const float g = std::tan(PI * std::min(HIGHEST, frequency) / MIX_RATE);
        width = 1 / focus;
        a1 = 1 / (1 + g * (g + width));
        a2 = g * a1;
        a3 = g * a2;
    }

    float Below(float sample) {
        Step(sample);
        return low;
    }
    float Around(float sample) {
        Step(sample);
        return band * width;
    }

private:
    void Step(float sample) {
        const float rest = sample - second;
        band = a1 * first + a2 * rest;
        low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
    }

    float width = 1, a1 = 0, a2 = 0, a3 = 0;
    float first = 0, second = 0, band = 0, low = 0;
};

/// A note while it sounds.
class SoundingNote {
public:
    SoundingNote(const Instrument& instrument, const Swing& swing, const Note& note, float beat, StereoSample share,
                 float size)
        : begin(std::llround(note.begin * beat * MIX_RATE)), instrument(&instrument), swing(&swing),
          frequency(static_cast<float>(note.frequency)),
          glide(static_cast<float>(std::log2(note.lastFrequency / note.frequency))),
          length(static_cast<float>(note.end - note.begin) * beat), share(share), size(size),
          strength(0.9f + 0.1f * Random()) { // no player strikes all notes alike
        for (Ear& ear : ears)
            ear.mouth.resize(instrument.mouth.size());
    }

    std::int64_t Begin() const { return begin; }
    std::int64_t End() const {
        return begin + std::llround((length - std::log(INAUDIBLE) * instrument->release) * MIX_RATE);
    }

    /// Its next moments.
    void Add(std::span<StereoSample> sum) {
        constexpr std::size_t STEP = 32; // moments in which all but the swing changes evenly
        for (; !sum.empty(); sum = sum.subspan(std::min(STEP, sum.size())))
            AddStep(sum.first(std::min(STEP, sum.size())));
    }

private:
    struct Tone {
        float phase = 0, step = 0;
        Filter filter;
    };
    struct Ear {
        Tone tone;
        std::vector<Filter> mouth;
    };

    void AddStep(std::span<StereoSample> sum) {
        TuneStep();
        const float before = loudness;
        age += static_cast<float>(sum.size()) / MIX_RATE;
        loudness = LoudnessNow();
        const float change = (loudness - before) / static_cast<float>(sum.size());
        float now = before;
        const StereoSample part = share;
        const bool isHissing = instrument->noise > 0, isFiltered = instrument->bright > 0;
        // Copies: of the members the compiler must think that each change of the sum may change them, too.
        Tone left = ears[0].tone, right = ears[1].tone;
        for (StereoSample& sample : sum) {
            now += change;
            const float hiss = isHissing ? noiseGain * noise.Around(Random()) : 0;
            sample.left += part.left * now * Speak(ears[0], Read(left, isFiltered) + hiss);
            sample.right += part.right * now * Speak(ears[1], Read(right, isFiltered) + hiss);
        }
        ears[0].tone = left;
        ears[1].tone = right;
    }

    /// Brings pitch and filters to where they belong at this age.
    void TuneStep() {
        constexpr float BENDING = 0.03f, SWAYS_A_SECOND = 5.3f, UNTIL_SWAYING = 0.5f;
        const Instrument& plays = *instrument;
        const float bend = plays.bend * std::exp(-age / BENDING);
        const float sway =
            plays.vibrato * std::min(age / UNTIL_SWAYING, 1.0f) * std::sin(2 * PI * SWAYS_A_SECOND * age);
        const float pitch =
            std::min(HIGHEST, frequency * std::exp2(glide * std::min(age / length, 1.0f) + (bend + sway) / 12));
        const float apart = std::exp2(plays.detune / 24);
        ears[0].tone.step = pitch / apart * SWING_SIZE / MIX_RATE;
        ears[1].tone.step = pitch * apart * SWING_SIZE / MIX_RATE;
        if (plays.bright > 0) {
            const float overtones = plays.dull + (plays.bright - plays.dull) * std::exp(-3 * age / plays.fade);
            for (Ear& ear : ears)
                ear.tone.filter.MoveTo(pitch * overtones, 0.7f);
        }
        for (std::size_t i = 0; i < plays.mouth.size(); i++) {
            constexpr float UNTIL_OPEN = 0.035f;
            const float begun = i < plays.lips.size() ? plays.lips[i] : plays.mouth[i];
            // Who sings high opens wider.
            const float ring =
                std::max(1.4f * pitch, std::lerp(plays.mouth[i], begun, std::exp(-age / UNTIL_OPEN)) / size);
            for (Ear& ear : ears)
                ear.mouth[i].MoveTo(ring, ring / (90 + 0.07f * ring)); // soft walls
        }
        if (plays.noise > 0) {
            noise.MoveTo(pitch, plays.focus);
            noiseGain = plays.noise * std::sqrt(MIX_RATE * plays.focus / (8 * pitch)); // as loud at every pitch
        }
    }

    float LoudnessNow() const {
        const float held = std::min(age, length);
        const float swell = std::min(held / instrument->attack, 1.0f);
        const float falling = std::exp(-held / instrument->fade - std::max(age - length, 0.0f) / instrument->release);
        return instrument->volume * strength * swell * falling;
    }

    float Read(Tone& tone, bool isFiltered) const {
        const auto place = static_cast<std::size_t>(tone.phase);
        const float between = tone.phase - static_cast<float>(place);
        const float sample = (*swing)[place] + between * ((*swing)[place + 1] - (*swing)[place]);
        tone.phase += tone.step;
        while (tone.phase >= SWING_SIZE)
            tone.phase -= SWING_SIZE;
        return isFiltered ? tone.filter.Below(sample) : sample;
    }

    static float Speak(Ear& ear, float sample) {
        for (Filter& ring : ear.mouth)
            sample = ring.Below(sample);
        return sample;
    }

    /// Between -1 and 1.
    float Random() {
        random = random * 1664525 + 1013904223;
        return static_cast<float>(static_cast<std::int32_t>(random)) / 2147483648.0f;
    }

    std::int64_t begin;
    const Instrument* instrument;
    const Swing* swing;
    float frequency, glide, length;
    StereoSample share;
    float size;
    std::uint32_t random = static_cast<std::uint32_t>(begin); // the same hiss again and again would buzz
    float strength;
    float age = 0, loudness = 0;
    std::array<Ear, 2> ears;
    Filter noise;
    float noiseGain = 0;
};

/// Computes the tune from its begin to its end.
class Player {
public:
    Player(const Tune& tune, const Instruments& palette) {
        if (tune.beat <= 0)
            throw std::runtime_error("no beat");
        if (tune.hall > 0)
            hall.emplace(tune.hall);
        for (const TunePart& part : tune.parts) {
            const Score score = ReadScore(part.notes);
            length = std::max<std::int64_t>(length, std::llround(score.beats * tune.beat * MIX_RATE));
            const Instrument& instrument = Take(part.instrument, palette);
            for (const Note& note : score.notes) {
                waiting.emplace_back(instrument, SwingOf(instrument, note), note, tune.beat,
                                     Turned(part.volume, part.pan), part.size);
                end = std::max(end, waiting.back().End());
            }
        }
        std::ranges::sort(waiting, std::greater(), &SoundingNote::Begin);
        end = std::max(length, end + (hall ? Hall::RINGING : 0));
    }

    std::int64_t Length() const { return length; }
    std::int64_t End() const { return end; } // of all ringing

    void Play(std::span<std::int16_t> samples) {
        sum.assign(samples.size() / 2, {});
        const std::int64_t to = position + std::ssize(sum);
        for (; !waiting.empty() && waiting.back().Begin() < to; waiting.pop_back())
            sounding.push_back(std::move(waiting.back()));
        for (SoundingNote& note : sounding)
            note.Add(
                std::span(sum).subspan(static_cast<std::size_t>(std::max<std::int64_t>(note.Begin() - position, 0))));
        std::erase_if(sounding, [to](const SoundingNote& note) { return note.End() <= to; });
        if (hall)
            hall->Add(sum);
        for (std::size_t i = 0; i < sum.size(); i++) {
            samples[2 * i] = ToInteger(sum[i].left);
            samples[2 * i + 1] = ToInteger(sum[i].right);
        }
        position = to;
    }

private:
    static std::int16_t ToInteger(float sample) {
        return static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * INT16_MAX));
    }

    const Instrument& Take(const std::string& name, const Instruments& palette) {
        const auto found = palette.find(name);
        if (found == palette.end() && !name.empty())
            throw std::runtime_error("no instrument " + name);
        Instrument& taken = instruments[name];
        if (found != palette.end())
            taken = found->second;
        if (!taken.mouth.empty())
            taken.tones.assign(60, 1.0f); // for the mouth to choose from
        for (float* time : {&taken.attack, &taken.fade, &taken.release})
            *time = std::max(*time, 0.001f); // a sudden begin or end would click
        return taken;
    }

    /// Without the overtones that are too high to be heard: they would come back as wrong tones.
    const Swing& SwingOf(const Instrument& instrument, const Note& note) {
        const auto heard = static_cast<std::size_t>(HIGHEST / std::max(note.frequency, note.lastFrequency));
        const auto tones = std::span(instrument.tones).first(std::min(heard, instrument.tones.size()));
        const auto [swing, isNew] = swings.try_emplace({&instrument, tones.size()});
        if (isNew)
            swing->second = MakeSwing(tones);
        return swing->second;
    }

    Instruments instruments; // those that play
    std::map<std::pair<const Instrument*, std::size_t>, Swing> swings;
    std::vector<SoundingNote> waiting, sounding; // the first that waits is the last
    std::optional<Hall> hall;
    std::int64_t length = 0, end = 0, position = 0;
    std::vector<StereoSample> sum;
};

}

std::shared_ptr<Wave> Tune::Play(const Instruments& instruments) const {
    const auto player = std::make_shared<Player>(*this, instruments);
    return std::make_shared<Wave>(
        MIX_RATE, 2, player->Length(), [player](std::span<std::int16_t> samples) { player->Play(samples); },
        player->End() - player->Length());
}
