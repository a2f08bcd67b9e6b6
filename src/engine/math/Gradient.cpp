#include "engine/math/Gradient.hpp"

#include <algorithm>

Color Gradient::Evaluate(float time) const {
    if (keys.empty())
        return {};
    const auto next = std::ranges::upper_bound(keys, time, {}, &GradientKey::time);
    if (next == keys.begin())
        return keys.front().color;
    const GradientKey& last = *(next - 1);
    if (next == keys.end())
        return last.color;
    return Mix(last.color, next->color, (time - last.time) / (next->time - last.time));
}
