#include "engine/drawing/Camera.hpp"

#include "engine/Application.hpp"
#include "engine/core/Transform.hpp"
#include "engine/drawing/Renderer.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// Half the height of what is seen one unit ahead. On a longer phone that is more, so that nobody is cut at the sides.
float HalfHeight(const Camera& camera) {
    constexpr float USUAL_ASPECT = 9 / 16.0f;
    const float longer = std::max(USUAL_ASPECT / camera.Aspect(), 1.0f);
    return std::tan(camera.fieldOfView * std::numbers::pi_v<float> / 360) * longer;
}

}

Matrix Camera::WorldToCamera() const {
    return Matrix::Of(GetTransform().Position(), GetTransform().Rotation(), {1, 1, 1}).Inverse();
}

float Camera::Aspect() const {
    const Vector2 whole = target ? Vector2{static_cast<float>(target->Width()), static_cast<float>(target->Height())}
                                 : Application::Current().GetRenderer().resolution;
    return whole.x * viewport.size.x / (whole.y * viewport.size.y);
}

Vector3 Camera::ViewportToWorld(Vector3 place) const {
    const float half = HalfHeight(*this) * place.z;
    const Vector3 seen{(place.x - 0.5f) * 2 * half * Aspect(), (place.y - 0.5f) * 2 * half, place.z};
    return GetTransform().Position() + GetTransform().Rotation().Rotate(seen);
}

std::array<float, 16> Camera::Projection() const {
    const Matrix seen = WorldToCamera();
    const float scale = 1 / HalfHeight(*this), range = farClipPlane - nearClipPlane;
    std::array<float, 16> rows{};
    const auto fill = [&](std::size_t row, float Vector3::* axis, float factor) {
        for (std::size_t column = 0; column < 3; column++)
            rows[row * 4 + column] = seen.axes[column].*axis * factor;
        rows[row * 4 + 3] = seen.origin.*axis * factor;
    };
    fill(0, &Vector3::x, scale / Aspect());
    fill(1, &Vector3::y, scale);
    fill(2, &Vector3::z, (farClipPlane + nearClipPlane) / range);
    fill(3, &Vector3::z, 1);
    rows[11] -= 2 * farClipPlane * nearClipPlane / range;
    return rows;
}
