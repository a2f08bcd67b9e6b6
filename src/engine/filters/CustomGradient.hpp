#pragma once

#include "engine/animation/AnimationCurve.hpp"

#include <algorithm>
#include <cmath>
#include <vector>

struct CustomGradientColorKey {
    Color color;
    float time = 0; // from 0 to 1
    FIELDS(color, time)
};
struct CustomGradientAlphaKey {
    float alpha = 1;
    float time = 0;
    FIELDS(alpha, time)
};

/// A gradient whose hue, saturation, brightness and alpha are bent by curves. It has 256 steps.
class CustomGradient {
public:
    std::vector<CustomGradientColorKey> colorKeys{{{}, 0}, {{}, 1}};
    std::vector<CustomGradientAlphaKey> alphaKeys{{1, 0}, {1, 1}};
    AnimationCurve _hChannel = STRAIGHT, _sChannel = STRAIGHT, _vChannel = STRAIGHT, _alphaChannel = STRAIGHT;
    FIELDS(colorKeys, alphaKeys, _hChannel, _sChannel, _vChannel, _alphaChannel)

    /// White without keys.
    Color Evaluate(float time) const;

    /// The nearest element at or before the target; the last one when there is none. Not for an empty list.
    template <class T>
    static const T& FindNearestOrLess(const std::vector<T>& source, const auto& selector, float target) {
        return FindNearest(source, selector, target, [&](float value) { return value <= target; }, source.back());
    }
    /// At or behind it; the first one when there is none.
    template <class T>
    static const T& FindNearestOrMore(const std::vector<T>& source, const auto& selector, float target) {
        return FindNearest(source, selector, target, [&](float value) { return value >= target; }, source.front());
    }

private:
    static inline const AnimationCurve STRAIGHT = AnimationCurve::Linear(1, 0, 1);

    template <class T>
    static const T& FindNearest(const std::vector<T>& source, const auto& selector, float target, const auto& isWanted,
                                const T& otherwise) {
        const T* nearest = nullptr;
        const auto distance = [&](const T& element) { return std::abs(selector(element) - target); };
        for (const T& element : source)
            if (isWanted(selector(element)) && (!nearest || distance(element) < distance(*nearest)))
                nearest = &element;
        return nearest ? *nearest : otherwise;
    }
};
