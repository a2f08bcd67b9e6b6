#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"

#include <cstdint>
#include <memory>

class RenderTarget;

/// What a camera does with the picture that it finds.
enum class ClearMode : std::uint8_t { Color, Nothing, Depth };

/// Draws the meshes on its layers and the canvases that name it, after the cameras of lower depth. It looks forwards,
/// with x to the right. Switched off, it leaves its last picture in its target.
class Camera : public Component {
public:
    float depth = 0;
    ClearMode clearMode = ClearMode::Color;
    Color background{0, 0, 0, 1};
    Rect viewport{{0, 0}, {1, 1}}; // in parts of the target
    int cullingMask = 0;           // a bit for each layer whose meshes it sees
    float fieldOfView = 60;        // from the lower edge to the upper one, in degrees
    float nearClipPlane = 0.3f, farClipPlane = 1000;
    Color daylight;                       // what its shaders can multiply colours by
    std::shared_ptr<RenderTarget> target; // the screen when absent
    FIELDS(depth, clearMode, background, viewport, cullingMask, fieldOfView, nearClipPlane, farClipPlane)

    /// The camera's own scale counts for nothing.
    Matrix WorldToCamera() const;
    /// What lies at a place in parts of the viewport, so far ahead.
    Vector3 ViewportToWorld(Vector3 place) const;
    /// Width by height of what it draws.
    float Aspect() const;

    /// Four rows that take a place of the world to where it is drawn.
    std::array<float, 16> Projection() const;
};
