#pragma once

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

/// The player touches the screen, wherever that may be.
inline bool IsTouched() {
    return !Application::Current().GetDevice().touches.Now().empty();
}
