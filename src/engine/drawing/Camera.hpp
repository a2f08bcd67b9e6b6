#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <cstdint>
#include <memory>

class RenderTarget;

/// What a camera does with the picture that it finds.
enum class ClearMode : std::uint8_t { Color, Nothing };

/// Draws the canvases that name it, after the cameras of lower depth. Switched off, it leaves its last picture in its
/// target.
class Camera : public Component {
public:
    float depth = 0;
    ClearMode clearMode = ClearMode::Color;
    Color background{0, 0, 0, 1};
    Rect viewport{{0, 0}, {1, 1}};        // in parts of the target
    std::shared_ptr<RenderTarget> target; // the screen when absent
    FIELDS(depth, clearMode, background, viewport)
};
