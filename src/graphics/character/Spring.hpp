#pragma once

#include <algorithm>

/// A number or a place that follows another one like a weight on a spring.
template <class Value>
struct Spring {
    Value at{}, speed{};

    /// In short steps, since a spring that is asked too seldom swings up.
    void Follow(Value aim, float stiffness, float damping, float seconds, float longestStep = 1 / 120.0f) {
        constexpr float LONGEST = 0.25f;
        for (float left = std::min(seconds, LONGEST); left > 0; left -= longestStep) {
            const float step = std::min(left, longestStep);
            speed += ((aim - at) * stiffness - speed * damping) * step;
            at += speed * step;
        }
    }
};
