#pragma once

#include "engine/math/Vector.hpp"

#include <vector>

struct GradientKey {
    float time = 0; // from 0 to 1
    Color color;
    FIELDS(time, color)
};

/// Colours that run into each other. Before the first key and behind the last one it holds their colour.
struct Gradient {
    std::vector<GradientKey> keys; // in the order of their times
    FIELDS(keys)

    /// White without keys.
    Color Evaluate(float time) const;
};
