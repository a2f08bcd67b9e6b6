#pragma once

#include "engine/math/Vector.hpp"

#include <string>

/// Makes words of many keys, as Japanese and Chinese are written. They aren't in the keyboard's text before the player
/// has chosen them.
struct InputMethod {
    std::string unfinished; // seen in place of what is selected
    Rect caretPlace;        // on the screen, where it offers its words
};
