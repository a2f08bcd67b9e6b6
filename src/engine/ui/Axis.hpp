#pragma once

#include "engine/math/Vector.hpp"

enum class Axis { Horizontal, Vertical };

inline float& Along(Vector2& vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

inline float Along(const Vector2& vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}
