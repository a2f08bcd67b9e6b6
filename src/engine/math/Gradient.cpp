#include "engine/math/Gradient.hpp"

#include <algorithm>

namespace {

/// Mixes the values of the two keys around the time.
template <class Key, class Value>
Value ValueAt(const std::vector<Key>& keys, float time, Value Key::* value, Value otherwise) {
    if (keys.empty())
        return otherwise;
    const auto after = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (after == keys.begin())
        return keys.front().*value;
    const Key& before = *std::prev(after);
    if (after == keys.end())
        return before.*value;
    const float part = (time - before.time) / (after->time - before.time);
    return before.*value + (*after.*value - before.*value) * part;
}

}

Color Gradient::Evaluate(float time) const {
    Color color = ValueAt(colorKeys, time, &ColorKey::color, Color());
    color.a = ValueAt(alphaKeys, time, &AlphaKey::alpha, 1.0f);
    return color;
}
