#pragma once

#include "engine/math/Vector.hpp"

#include <string>

/// The colours in which words, numbers and signs stand on paper.
struct Inks {
    static constexpr Color INK{0.169f, 0.129f, 0.22f}, RED{0.816f, 0.208f, 0.184f}, GREEN{0.102f, 0.42f, 0.302f},
        LAGOON{0.094f, 0.482f, 0.502f};
};

/// What is new, or gained, within a text: in green.
inline std::string Highlighted(const std::string& text) {
    return "<color=#1a6b4d>" + text + "</color>";
}
