#pragma once

#include "engine/core/Fields.hpp"

#include <vector>

struct CurveKey {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0; // an infinite one makes a step; files write 1e99
    FIELDS(time, value, inTangent, outTangent)
};

/// A smooth line through its keys. Before the first and behind the last one it holds their value.
class AnimationCurve {
public:
    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<CurveKey> keys) : keys(std::move(keys)) {}
    /// From one value to another with even speed.
    static AnimationCurve Linear(float duration, float from, float to);

    FIELDS(keys)

    /// 0 without keys.
    float Evaluate(float time) const;
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }

private:
    std::vector<CurveKey> keys; // in the order of their times
};
