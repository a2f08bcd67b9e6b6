#pragma once

#include "engine/device/Screen.hpp"
#include "engine/device/Touches.hpp"

/// What belongs to the phone. Here its parts are simulated: settings give the values, and tests answer for it.
struct Device {
    Screen screen;
    Touches touches;
    int iconBadge = 0; // the number on the app's icon
};
