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
using Swing = std::array<float, 2048>;

constexpr float ATTACK_SECONDS = 0.004f, END_SECONDS = 0.01f; // so that no note begins or ends with a click

struct Note {
    double frequency;
    int firstBeat, beats;
};

Swing MakeSwing(const std::vector<float>& tones) {
    Swing swing{};
    for (std::size_t i = 0; i < swing.size(); i++)
        for (std::size_t tone = 0; tone < tones.size(); tone++) {
            const double angle = 2 * std::numbers::pi * static_cast<double>((tone + 1) * i) / swing.size();
            swing[i] += tones[tone] * static_cast<float>(std::sin(angle));
        }
    return swing;
}

/// Of "a4", "c#5".
double ReadFrequency(const std::string& note) {
    constexpr std::string_view KEYS = "c d ef g a b"; // each at its distance from c
    constexpr int KEYS_AN_OCTAVE = 12, A4 = 4 * KEYS_AN_OCTAVE + 9;
    const std::size_t key = note.empty() || note[0] == ' ' ? KEYS.npos : KEYS.find(note[0]);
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

void Add(const Swing& swing, double frequency, float volume, float fade, std::span<float> out) {
    const double step = frequency * swing.size() / MIX_RATE;
    const float weaken = std::exp(-1 / (fade * MIX_RATE));
    double phase = 0;
    for (std::size_t i = 0; i < out.size(); i++) {
        const float fromBegin = static_cast<float>(i) / (ATTACK_SECONDS * MIX_RATE);
        const float toEnd = static_cast<float>(out.size() - i) / (END_SECONDS * MIX_RATE);
        out[i] += volume * std::min({fromBegin, toEnd, 1.0f}) * swing[static_cast<std::size_t>(phase)];
        volume *= weaken;
        phase += step;
        while (phase >= swing.size())
            phase -= swing.size();
    }
}

}

Wave Tune::Play() const {
    std::vector<Note> played;
    const int beats = ReadNotes(notes, played);
    const auto placeOf = [this](int index) { return static_cast<std::size_t>(std::lround(index * beat * MIX_RATE)); };

    std::vector<float> sum(placeOf(beats));
    const Swing swing = MakeSwing(tones);
    for (const Note& note : played) {
        const std::size_t begin = placeOf(note.firstBeat), end = placeOf(note.firstBeat + note.beats);
        Add(swing, note.frequency, volume, fade, std::span(sum).subspan(begin, end - begin));
    }

    Wave wave{MIX_RATE, 1, {}};
    wave.samples.reserve(sum.size());
    for (const float sample : sum)
        wave.samples.push_back(static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * INT16_MAX)));
    return wave;
}
