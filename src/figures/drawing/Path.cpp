#include "figures/drawing/Path.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr int STEPS = 10; // from one knot to the next

}

Path Through(const std::vector<Knot>& knots, bool isOpen) {
    Path path;
    const int count = static_cast<int>(knots.size()), last = isOpen ? count - 1 : count;
    const auto knot = [&](int index) -> const Knot& {
        return knots[static_cast<std::size_t>((index + count) % count)];
    };
    const auto point = [&](int index) { return Vector2{knot(index).x, knot(index).y}; };
    const auto bends = [&](int index) { return !knot(index).isCorner && !(isOpen && (index == 0 || index == last)); };
    for (int i = 0; i < last; i++) {
        const Vector2 a = point(i), b = point(i + 1);
        const float length = (b - a).Length();
        const Vector2 start = bends(i) ? Unit(b - point(i - 1)) * length : b - a;
        const Vector2 end = bends(i + 1) ? Unit(point(i + 2) - a) * length : b - a;
        for (int step = 0; step < STEPS; step++) {
            const float t = static_cast<float>(step) / STEPS, t2 = t * t, t3 = t2 * t;
            path.push_back(a * (2 * t3 - 3 * t2 + 1) + start * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) +
                           end * (t3 - t2));
        }
    }
    if (isOpen)
        path.push_back(point(last));
    return path;
}

Path Curve(Vector2 from, Vector2 pullFrom, Vector2 pullTo, Vector2 to) {
    constexpr int PIECES = 24;
    Path path;
    for (int i = 0; i <= PIECES; i++) {
        const float t = static_cast<float>(i) / PIECES, u = 1 - t;
        path.push_back(from * (u * u * u) + pullFrom * (3 * u * u * t) + pullTo * (3 * u * t * t) + to * (t * t * t));
    }
    return path;
}

Path Ellipse(Vector2 center, Vector2 radii, float turn) {
    const int pieces = std::clamp(static_cast<int>(std::max(radii.x, radii.y)), 16, 160);
    Path path;
    for (int i = 0; i < pieces; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(pieces);
        const Vector2 at{std::cos(angle) * radii.x, std::sin(angle) * radii.y};
        path.push_back(center + Vector2{at.x * std::cos(turn) - at.y * std::sin(turn),
                                        at.x * std::sin(turn) + at.y * std::cos(turn)});
    }
    return path;
}

Path Ribbon(const Path& way, const std::function<float(float part)>& halfWidth) {
    const int pieces = std::max(28, static_cast<int>(way.size()));
    Path left, right;
    for (int i = 0; i <= pieces; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(pieces);
        const Vector2 aside = Across(DirectionOf(way, part)) * halfWidth(part), at = PointOf(way, part);
        left.push_back(at + aside), right.push_back(at - aside);
    }
    left.insert(left.end(), right.rbegin(), right.rend());
    return left;
}

Path Blade(const Path& way, float halfWidth) {
    return Ribbon(way, [=](float part) {
        return halfWidth * (0.6f + 0.4f * Ramp(0, 0.35f, part)) * std::sqrt(std::max(0.0f, 1 - part * part)) + 0.2f;
    });
}

Vector2 PointOf(const Path& way, float part) {
    const float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(way.size() - 1);
    const std::size_t index = std::min(static_cast<std::size_t>(place), way.size() - 2);
    return Mix(way[index], way[index + 1], place - static_cast<float>(index));
}

Vector2 DirectionOf(const Path& way, float part) {
    return Unit(PointOf(way, part + 0.02f) - PointOf(way, part - 0.02f));
}

Vector2 Unit(Vector2 way) {
    const float length = way.Length();
    return length > 0 ? way / length : Vector2{0, 1};
}

Path Shifted(Path path, Vector2 by) {
    for (Vector2& point : path)
        point += by;
    return path;
}
