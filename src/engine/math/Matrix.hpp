#pragma once

#include "engine/math/Vector.hpp"

#include <array>

/// A rotation.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    FIELDS(x, y, z, w)

    /// Angles in degrees: about z first, then x, then y.
    static Quaternion Euler(Vector3 degrees);
    /// Turns z into this direction, and y as near to the other one as it can be.
    static Quaternion Look(Vector3 forward, Vector3 up = {0, 1, 0});

    /// As Euler takes them.
    Vector3 Angles() const;
    Vector3 Rotate(Vector3 vector) const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    /// Sums of rotations are none until they have the length 1 again.
    Quaternion Normalized() const;
    /// First `b`, then `a`.
    friend Quaternion operator*(Quaternion a, Quaternion b);
    friend bool operator==(Quaternion, Quaternion) = default;
};

float Dot(Quaternion a, Quaternion b);
/// `a` at 0, `b` at 1, the nearer way round and with even speed.
Quaternion Mix(Quaternion a, Quaternion b, float part);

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
