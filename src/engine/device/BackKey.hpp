#pragma once

#include "engine/core/Event.hpp"

#include <utility>

/// The phone's key that leads back. A window or a test presses it between the frames.
class BackKey {
public:
    Event onPressed;

    void Press() { presses++; }

    /// Tells of what was pressed since the last frame.
    void BeginFrame() {
        for (int told = std::exchange(presses, 0); told > 0; told--)
            onPressed();
    }

private:
    int presses = 0;
};
