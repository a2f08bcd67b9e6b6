#pragma once

#include "engine/math/Vector.hpp"

// Of what films show, things and weather alike.
constexpr Color PAPER{1, 0.973f, 0.918f, 1}, GOLD{0.96f, 0.72f, 0.22f, 1}, RED{0.816f, 0.208f, 0.184f, 1},
    IRON{0.27f, 0.24f, 0.36f, 1}, WOOD{0.55f, 0.36f, 0.24f, 1}, STONE{0.80f, 0.77f, 0.72f, 1};
