#pragma once

#include "engine/math/Vector.hpp"

#include <array>

/// A rotation.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    FIELDS(x, y, z, w)

    /// Angles in degrees: about z first, then x, then y.
    static Quaternion Euler(Vector3 degrees);

    Vector3 Rotate(Vector3 vector) const;
    /// First `b`, then `a`.
    friend Quaternion operator*(Quaternion a, Quaternion b);
    friend bool operator==(Quaternion, Quaternion) = default;
};

/// An affine map: the images of the three axes, and of the origin.
struct Matrix {
    std::array<Vector3, 3> axes{Vector3{1, 0, 0}, Vector3{0, 1, 0}, Vector3{0, 0, 1}};
    Vector3 origin;

    /// Scales, then rotates, then moves.
    static Matrix Of(Vector3 position, Quaternion rotation, Vector3 scale);

    Vector3 Direction(Vector3 vector) const;
    Vector3 Point(Vector3 point) const { return Direction(point) + origin; }
    /// The identity when an axis is scaled to nothing.
    Matrix Inverse() const;
    /// First `b`, then `a`.
    friend Matrix operator*(const Matrix& a, const Matrix& b);
};
