#pragma once

#include "engine/ui/Axis.hpp"

/// What lies along the four sides of a rectangle.
struct Edges {
    float left = 0, right = 0, top = 0, bottom = 0;
    FIELDS(left, right, top, bottom)

    float Along(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    /// At the left or the top.
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
};
