#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

/// Something that is drawn on a canvas and can take a touch.
class Graphic : public ToolkitComponent {
public:
    Color color;
    bool raycastTarget = true;
    FIELDS(color, raycastTarget)
};
