#include "engine/sound/Tune.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>
#include <sstream>
#include <stdexcept>

namespace {

/// One swing of a tone, to be read at any speed.
constexpr std::size_t SWING_SIZE = 2048;
using Swing = std::array<float, SWING_SIZE>;

// So that no note begins or ends with a click.
constexpr int SWELL_LENGTH = MIX_RATE / 250, EBB_LENGTH = MIX_RATE / 100;

struct Note {
    double frequency;
    int firstBeat, beats;
};

Swing MakeSwing(const std::vector<float>& tones) {
    Swing swing{};
    for (std::size_t i = 0; i < swing.size(); i++)
        for (std::size_t tone = 0; tone < tones.size(); tone++) {
            const double angle = 2 * std::numbers::pi * static_cast<double>((tone + 1) * i) / SWING_SIZE;
            swing[i] += tones[tone] * static_cast<float>(std::sin(angle));
        }
    return swing;
}

/// Of "a4", "c#5".
double ReadFrequency(const std::string& note) {
    constexpr std::string_view KEYS = "c d ef g a b"; // each at its distance from c
    constexpr int KEYS_AN_OCTAVE = 12, A4 = 4 * KEYS_AN_OCTAVE + 9;
    const std::size_t key = KEYS.find(note[0]);
    const bool isSharp = note.size() == 3 && note[1] == '#';
    const bool isNote = key != KEYS.npos && (note.size() == 2 || isSharp) && note.back() >= '0' && note.back() <= '9';
    if (!isNote)
        throw std::runtime_error("no note: " + note);
    const int octave = note.back() - '0';
    const int distance = octave * KEYS_AN_OCTAVE + static_cast<int>(key) + (isSharp ? 1 : 0) - A4;
    return 440 * std::exp2(distance / static_cast<double>(KEYS_AN_OCTAVE));
}

/// Returns how many beats there are.
int ReadNotes(const std::string& text, std::vector<Note>& notes) {
    std::istringstream words(text);
    int beat = 0;
    std::size_t newest = 0; // where those of the newest beat begin
    for (std::string word; words >> word; beat++) {
        if (word == "-") {
            for (std::size_t i = newest; i < notes.size(); i++)
                notes[i].beats++;
            continue;
        }
        newest = notes.size();
        std::istringstream chord(word == "." ? "" : word);
        for (std::string note; std::getline(chord, note, '+');)
            notes.push_back({ReadFrequency(note), beat, 1});
    }
    return beat;
}

/// Computes the tune from its begin to its end.
class Player {
public:
    Player(const Tune& tune, std::vector<Note> notes)
        : tune(tune), notes(std::move(notes)), swing(MakeSwing(tune.tones)) {}

    std::int64_t PlaceOf(int beat) const { return std::llround(static_cast<double>(beat) * tune.beat * MIX_RATE); }

    void Play(std::span<std::int16_t> samples) {
        sum.assign(samples.size(), 0);
        for (const Note& note : notes)
            Add(note);
        for (std::size_t i = 0; i < samples.size(); i++)
            samples[i] = static_cast<std::int16_t>(std::clamp(sum[i], -1.0f, 1.0f) * INT16_MAX);
        position += static_cast<std::int64_t>(samples.size());
    }

private:
    /// The part of the note that falls into the sum.
    void Add(const Note& note) {
        const std::int64_t begin = PlaceOf(note.firstBeat), end = PlaceOf(note.firstBeat + note.beats);
        const std::int64_t from = std::max(begin, position), to = std::min(end, position + std::ssize(sum));
        if (from >= to)
            return;
        const double step = note.frequency * SWING_SIZE / MIX_RATE;
        double phase = std::fmod(static_cast<double>(from - begin) * step, SWING_SIZE);
        const float fadeLength = std::max(tune.fade, 0.001f) * MIX_RATE;
        const float weaken = std::exp(-1 / fadeLength);
        float volume = tune.volume * std::exp(-static_cast<float>(from - begin) / fadeLength);
        for (std::int64_t place = from; place < to; place++) {
            float sample = volume * swing[static_cast<std::size_t>(phase) % SWING_SIZE];
            if (place - begin < SWELL_LENGTH)
                sample *= static_cast<float>(place - begin) / SWELL_LENGTH;
            if (end - place < EBB_LENGTH)
                sample *= static_cast<float>(end - place) / EBB_LENGTH;
            sum[static_cast<std::size_t>(place - position)] += sample;
            volume *= weaken;
            phase += step;
        }
    }

    const Tune tune;
    const std::vector<Note> notes;
    const Swing swing;
    std::int64_t position = 0;
    std::vector<float> sum;
};

}

std::shared_ptr<Wave> Tune::Play() const {
    std::vector<Note> played;
    const int beats = ReadNotes(notes, played);
    const auto player = std::make_shared<Player>(*this, std::move(played));
    return std::make_shared<Wave>(MIX_RATE, 1, player->PlaceOf(beats),
                                  [player](std::span<std::int16_t> samples) { player->Play(samples); });
}
