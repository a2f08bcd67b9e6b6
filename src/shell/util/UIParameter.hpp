#pragma once

#include "engine/core/Component.hpp"

/// What tunes the feel of the interface, in one place.
class UIParameter : public Component {
public:
    float LongPressTime = 0.5f;                    // seconds
    float EnergyConservationAnimationSpeed = 1.5f; // of whole screens, while the app runs at 30 frames a second
    FIELDS(LongPressTime, EnergyConservationAnimationSpeed)
};
