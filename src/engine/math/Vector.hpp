#pragma once

#include "engine/math/Fields.hpp"

struct Vector2 {
    float x = 0, y = 0;
    FIELDS(x, y)

    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    /// By component.
    friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    friend bool operator==(Vector2, Vector2) = default;

    float Length() const;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    FIELDS(x, y, z)

    Vector3() = default;
    Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
    /// Places of the interface lie at depth 0.
    Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
    Vector2 Flat() const { return {x, y}; }

    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend Vector3 operator*(Vector3 a, float factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
    Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    friend bool operator==(Vector3, Vector3) = default;

    float Length() const;
    /// Of length 1; nothing stays nothing.
    Vector3 Normalized() const;
};

/// `a` at 0, `b` at 1.
inline Vector3 Mix(Vector3 a, Vector3 b, float part) {
    return a + (b - a) * part;
}

float Dot(Vector3 a, Vector3 b);
Vector3 Cross(Vector3 a, Vector3 b);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    FIELDS(r, g, b, a)

    /// By channel.
    friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
    friend bool operator==(Color, Color) = default;
};

/// `a` at 0, `b` at 1.
inline Color Mix(Color a, Color b, float part) {
    return {a.r + (b.r - a.r) * part, a.g + (b.g - a.g) * part, a.b + (b.b - a.b) * part, a.a + (b.a - a.a) * part};
}

/// From `min`, the corner at the bottom left, since the y axis grows upwards.
struct Rect {
    Vector2 min;
    Vector2 size;
    FIELDS(min, size)

    Vector2 Max() const { return min + size; }
    Vector2 Center() const { return min + size * 0.5f; }
    bool Contains(Vector2 point) const {
        return point.x >= min.x && point.x < Max().x && point.y >= min.y && point.y < Max().y;
    }
    friend bool operator==(Rect, Rect) = default;
};
