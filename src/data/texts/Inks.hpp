#pragma once

#include "engine/math/Vector.hpp"

#include <string>

/// The colours in which words, numbers and signs stand on paper.
struct Inks {
    static constexpr Color INK{0.169f, 0.129f, 0.22f}, RED{0.816f, 0.208f, 0.184f}, GREEN{0.102f, 0.42f, 0.302f},
        LAGOON{0.094f, 0.482f, 0.502f};
};

/// Colours of words within a text.
struct WordInks {
    static constexpr const char *GAINED = "#1a6b4d", *PAID = "#ffc43d", *MISSING = "#ff0000", *BEST = "#00fe0e",
                                *COMMON = "#ff9600";
};

inline std::string InColor(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
}

/// What is new, or gained.
inline std::string Highlighted(const std::string& text) {
    return InColor(WordInks::GAINED, text);
}
