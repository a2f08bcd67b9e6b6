#pragma once

#include "engine/ui/LayoutSource.hpp"

/// Where something lies in its rectangle.
enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

/// 0 at the left or top, 1 at the right or bottom.
inline float AlignmentAlong(TextAnchor anchor, Axis axis) {
    const int place = static_cast<int>(anchor);
    return static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) * 0.5f;
}
