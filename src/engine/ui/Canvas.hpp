#pragma once

#include "engine/drawing/Camera.hpp"
#include "engine/math/Vector.hpp"
#include "engine/ui/LayoutController.hpp"

#include <optional>

/// A layer of the interface. The outermost one fills the screen; those inside it are ordinary rectangles.
class Canvas : public LayoutController {
public:
    int order = 0;                           // higher ones lie in front; equal ones in the order of their scenes
    Vector2 referenceResolution{1080, 1920}; // what the places in it are designed for
    Maybe<Camera> camera;                    // draws it; without one it lies in front of all that cameras see
    float planeDistance = 100;               // from the camera
    FIELDS(order, referenceResolution, camera, planeDistance)

    void MadeUp() { FitToScreen(); }
    void Awake() override { FitToScreen(); }

    /// The order that holds for what is in it. Without one of its own, a canvas inside another one lies in its place
    /// there.
    int OrderWithin(int outerOrder) const { return order != 0 ? order : outerOrder; }

    /// Sized so that the reference resolution fits into the screen, whatever its shape. Happens by itself when one of
    /// them has changed.
    void FitToScreen();

    bool Apply(Axis axis) override;
    void Forget() override { fitted.reset(); }

private:
    struct Fitted {
        Vector2 screen, referenceResolution;

        friend bool operator==(const Fitted&, const Fitted&) = default;
    };

    bool IsOutermost() const;

    std::optional<Fitted> fitted;
};
