#pragma once

#include "figures/Numbers.hpp"

#include <functional>
#include <vector>

/// Points of a line, or around a shape. As on paper, the y axis grows downwards.
using Path = std::vector<Vector2>;

struct Knot {
    float x = 0, y = 0;
    bool isCorner = false;
};

/// A smooth line through the knots, and back to the first unless it is open.
Path Through(const std::vector<Knot>& knots, bool isOpen = false);
Path Curve(Vector2 from, Vector2 pullFrom, Vector2 pullTo, Vector2 to);
Path Ellipse(Vector2 center, Vector2 radii, float turn = 0);

/// A band along a line; `halfWidth` tells its width at a part of the way.
Path Ribbon(const Path& way, const std::function<float(float part)>& halfWidth);
/// Wide at first, pointed at the end, such as a lock of hair.
Path Blade(const Path& way, float halfWidth);

/// The point at a part of the way.
Vector2 PointOf(const Path& way, float part);
/// A length of 1 along the line.
Vector2 DirectionOf(const Path& way, float part);
Vector2 Unit(Vector2 way);
/// To the left of a way that leads up.
inline Vector2 Across(Vector2 way) {
    return {way.y, -way.x};
}
inline Vector2 Mix(Vector2 a, Vector2 b, float part) {
    return a + (b - a) * part;
}
inline float Mix(float a, float b, float part) {
    return a + (b - a) * part;
}
Path Shifted(Path path, Vector2 by);
