#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

/// A layer of the interface. The outermost one fills the screen.
class Canvas : public ToolkitComponent {
public:
    int order = 0;                           // higher ones lie in front; equal ones in the order of their scenes
    Vector2 referenceResolution{1080, 1920}; // what the places in it are designed for
    FIELDS(order, referenceResolution)

    void MadeUp() { FitToScreen(); }
    void Awake() override { FitToScreen(); }

    /// Sized so that the reference resolution fits into the screen, whatever its shape.
    void FitToScreen();
};
