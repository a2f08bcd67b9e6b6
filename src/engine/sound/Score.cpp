#include "engine/sound/Score.hpp"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>
#include <string_view>

namespace {

/// Of "a4", "c#5".
double ReadFrequency(const std::string& note) {
    constexpr std::string_view KEYS = "c d ef g a b"; // each at its distance from c
    constexpr int KEYS_AN_OCTAVE = 12, A4 = 4 * KEYS_AN_OCTAVE + 9;
    const std::size_t key = note.empty() ? KEYS.npos : KEYS.find(note[0]);
    const bool isSharp = note.size() == 3 && note[1] == '#';
    const bool isNote = key != KEYS.npos && (note.size() == 2 || isSharp) && note.back() >= '0' && note.back() <= '9';
    if (!isNote)
        throw std::runtime_error("no note: " + note);
    const int octave = note.back() - '0';
    const int distance = octave * KEYS_AN_OCTAVE + static_cast<int>(key) + (isSharp ? 1 : 0) - A4;
    return 440 * std::exp2(distance / static_cast<double>(KEYS_AN_OCTAVE));
}

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, separator);)
        parts.push_back(part);
    return parts;
}

class Reader {
public:
    void ReadWord(const std::string& word) {
        const std::vector<std::string> parts = Split(word, ',');
        const double length = 1.0 / static_cast<double>(parts.size());
        for (std::size_t i = 0; i < parts.size(); i++)
            Read(parts[i], score.beats + static_cast<double>(i) * length, length);
        score.beats++;
    }

    Score score;

private:
    void Read(const std::string& chord, double begin, double length) {
        if (chord == "-") {
            for (std::size_t i = newest; i < score.notes.size(); i++)
                score.notes[i].end = begin + length;
            return;
        }
        newest = score.notes.size();
        if (chord == ".")
            return;
        for (const std::string& note : Split(chord, '+')) {
            const std::size_t glide = std::min(note.find('~'), note.size());
            const double first = ReadFrequency(note.substr(0, glide));
            const double last = glide == note.size() ? first : ReadFrequency(note.substr(glide + 1));
            score.notes.push_back({first, last, begin, begin + length});
        }
    }

    std::size_t newest = 0; // where those that "-" holds begin
};

}

Score ReadScore(const std::vector<std::string>& lines) {
    Reader reader;
    for (const std::string& line : lines) {
        std::istringstream words(line);
        for (std::string word; words >> word;)
            reader.ReadWord(word);
    }
    return std::move(reader.score);
}
