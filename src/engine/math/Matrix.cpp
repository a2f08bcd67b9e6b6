#include "engine/math/Matrix.hpp"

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
