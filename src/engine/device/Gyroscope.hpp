#pragma once

#include "engine/math/Matrix.hpp"

/// Tells how the device is held.
struct Gyroscope {
    bool isThere = true; // else the finger moves what a tilt would
    Quaternion attitude;
};
