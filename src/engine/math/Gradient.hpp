#pragma once

#include "engine/math/Vector.hpp"

#include <vector>

/// A colour that changes from 0 to 1. Its alpha has keys of its own; both lie in the order of their times, and the
/// outermost ones hold beyond them.
struct Gradient {
    struct ColorKey {
        Color color;
        float time = 0;
        FIELDS(color, time)
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
        FIELDS(alpha, time)
    };

    std::vector<ColorKey> colorKeys;
    std::vector<AlphaKey> alphaKeys;
    FIELDS(colorKeys, alphaKeys)

    /// White and opaque without keys.
    Color Evaluate(float time) const;
};
