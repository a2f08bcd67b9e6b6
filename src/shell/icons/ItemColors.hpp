#pragma once

#include "engine/math/Vector.hpp"

/// How amounts stand out on paper.
struct ItemColors {
    static constexpr Color ENOUGH{0.169f, 0.129f, 0.22f}, MISSING{0.816f, 0.208f, 0.184f};
};
