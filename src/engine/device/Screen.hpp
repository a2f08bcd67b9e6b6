#pragma once

#include "engine/math/Vector.hpp"

struct Screen {
    Vector2 size{1080, 1920}; // in pixels
};
