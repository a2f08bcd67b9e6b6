#include "engine/animation/AnimationCurve.hpp"

#include <algorithm>
#include <cmath>

AnimationCurve AnimationCurve::Linear(float duration, float from, float to) {
    const float slope = (to - from) / duration;
    return AnimationCurve({{0, from, slope, slope}, {duration, to, slope, slope}});
}

float AnimationCurve::Evaluate(float time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin())
        return keys.empty() ? 0 : next->value;
    const CurveKey& left = *(next - 1);
    if (next == keys.end())
        return left.value;
    const CurveKey& right = *next;
    if (!std::isfinite(left.outTangent) || !std::isfinite(right.inTangent))
        return left.value;

    const float length = right.time - left.time;
    const float t = (time - left.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * left.value + (t3 - 2 * t2 + t) * length * left.outTangent +
           (3 * t2 - 2 * t3) * right.value + (t3 - t2) * length * right.inTangent;
}
