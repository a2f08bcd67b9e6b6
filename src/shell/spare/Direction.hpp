#pragma once

#include "engine/math/Vector.hpp"

#include <cmath>

/// Sorts directions into four. The y axis points to the front.
struct Direction {
    enum class Type { Left, Right, Front, Back, Num };
    static constexpr float kAngleLB = -135, kAngleRB = -45, kAngleRF = 45, kAngleLF = 135;

    static Type GetDirection(Vector2 direction) {
        constexpr float DEGREES = 57.29577951f;
        const float angle = std::atan2(direction.y, direction.x) * DEGREES;
        if (angle >= kAngleRF && angle <= kAngleLF)
            return Type::Front;
        if (angle >= kAngleLB && angle <= kAngleRB)
            return Type::Back;
        return angle > kAngleRB && angle < kAngleRF ? Type::Right : Type::Left;
    }
};
