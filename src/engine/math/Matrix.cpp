#include "engine/math/Matrix.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

Quaternion Quaternion::Euler(Vector3 degrees) {
    constexpr float HALF_RADIANS = std::numbers::pi_v<float> / 360;
    const Vector3 half = degrees * HALF_RADIANS;
    const Quaternion aboutX{std::sin(half.x), 0, 0, std::cos(half.x)};
    const Quaternion aboutY{0, std::sin(half.y), 0, std::cos(half.y)};
    const Quaternion aboutZ{0, 0, std::sin(half.z), std::cos(half.z)};
    return aboutY * aboutX * aboutZ;
}

Quaternion Quaternion::Look(Vector3 forward, Vector3 up) {
    const Vector3 z = forward.Normalized();
    Vector3 x = Cross(up, z).Normalized();
    if (x == Vector3()) // straight up or down
        x = {1, 0, 0};
    const Vector3 y = Cross(z, x);
    // From the largest of the four numbers, so that none is divided by next to nothing.
    const float trace = x.x + y.y + z.z;
    if (trace > 0)
        return Quaternion{y.z - z.y, z.x - x.z, x.y - y.x, 1 + trace}.Normalized();
    if (x.x > y.y && x.x > z.z)
        return Quaternion{1 + x.x - y.y - z.z, x.y + y.x, z.x + x.z, y.z - z.y}.Normalized();
    if (y.y > z.z)
        return Quaternion{x.y + y.x, 1 + y.y - x.x - z.z, y.z + z.y, z.x - x.z}.Normalized();
    return Quaternion{z.x + x.z, y.z + z.y, 1 + z.z - x.x - y.y, x.y - y.x}.Normalized();
}

Vector3 Quaternion::Angles() const {
    constexpr float DEGREES = 180 / std::numbers::pi_v<float>, UPRIGHT = 0.99999f;
    const Vector3 right = Rotate({1, 0, 0}), up = Rotate({0, 1, 0}), forward = Rotate({0, 0, 1});
    const float sine = std::clamp(-forward.y, -1.0f, 1.0f);
    if (std::abs(sine) > UPRIGHT) // y and z turn about the same axis
        return {std::asin(sine) * DEGREES, std::atan2(-right.z, right.x) * DEGREES, 0};
    return Vector3{std::asin(sine), std::atan2(forward.x, forward.z), std::atan2(right.y, up.y)} * DEGREES;
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    return length > 0 ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion();
}

float Dot(Quaternion a, Quaternion b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

Quaternion Mix(Quaternion a, Quaternion b, float part) {
    constexpr float NEAR = 0.9995f; // the angle between them can't be told well any more, nor does it matter
    const float cosine = Dot(a, b), sign = cosine < 0 ? -1.0f : 1.0f;
    float ofA = 1 - part, ofB = part;
    if (std::abs(cosine) < NEAR) {
        const float angle = std::acos(std::abs(cosine)), sine = std::sin(angle);
        ofA = std::sin(ofA * angle) / sine;
        ofB = std::sin(ofB * angle) / sine;
    }
    ofB *= sign;
    return Quaternion{a.x * ofA + b.x * ofB, a.y * ofA + b.y * ofB, a.z * ofA + b.z * ofB, a.w * ofA + b.w * ofB}
        .Normalized();
}

Vector3 Quaternion::Rotate(Vector3 vector) const {
    const Vector3 axis{x, y, z};
    const Vector3 twice = Cross(axis, vector) * 2;
    return vector + twice * w + Cross(axis, twice);
}

Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Matrix Matrix::Of(Vector3 position, Quaternion rotation, Vector3 scale) {
    return {{rotation.Rotate({scale.x, 0, 0}), rotation.Rotate({0, scale.y, 0}), rotation.Rotate({0, 0, scale.z})},
            position};
}

Vector3 Matrix::Direction(Vector3 vector) const {
    return axes[0] * vector.x + axes[1] * vector.y + axes[2] * vector.z;
}

Matrix Matrix::Inverse() const {
    const float determinant = Dot(axes[0], Cross(axes[1], axes[2]));
    if (determinant == 0)
        return {};
    const float factor = 1 / determinant;
    const Vector3 x = Cross(axes[1], axes[2]) * factor;
    const Vector3 y = Cross(axes[2], axes[0]) * factor;
    const Vector3 z = Cross(axes[0], axes[1]) * factor;
    Matrix inverse{{Vector3{x.x, y.x, z.x}, Vector3{x.y, y.y, z.y}, Vector3{x.z, y.z, z.z}}, {}};
    inverse.origin = inverse.Direction(origin) * -1;
    return inverse;
}

Matrix operator*(const Matrix& a, const Matrix& b) {
    return {{a.Direction(b.axes[0]), a.Direction(b.axes[1]), a.Direction(b.axes[2])}, a.Point(b.origin)};
}
