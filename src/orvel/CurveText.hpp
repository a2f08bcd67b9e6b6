#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/math/Gradient.hpp"

#include <string>

// Curves and gradients as one line of text: a JSON record for each key, with "|" behind it. What lacks that is left
// out. A malformed record throws.

struct CurveSerializer {
    static std::string Serialize(const AnimationCurve& curve);
    static AnimationCurve Deserialize(const std::string& text);
};

/// First the colours, then "=" and the alphas.
struct GradientSerializer {
    static std::string Serialize(const Gradient& gradient);
    static Gradient Deserialize(const std::string& text);
};
