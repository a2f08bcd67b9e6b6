#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

/// Something that is drawn on a canvas and can take a touch.
class Graphic : public Component {
public:
    Color color;
    bool raycastTarget = true;
    FIELDS(color, raycastTarget)
};
