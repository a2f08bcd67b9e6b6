#include "engine/math/Vector.hpp"

#include <cmath>

float Vector2::Length() const {
    return std::sqrt(x * x + y * y);
}

float Vector3::Length() const {
    return std::sqrt(x * x + y * y + z * z);
}

Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > 0 ? *this * (1 / length) : *this;
}

float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
