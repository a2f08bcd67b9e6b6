#pragma once

#include "engine/math/Vector.hpp"

#include <optional>
#include <utility>

class Camera;
class GameObject;

/// What holds for an object of the interface because of the canvases, groups and masks that it lies in. Drawing and
/// touches go by the same rules: what is seen in front takes the touch.
struct Surroundings {
    bool isShown = true;
    const Camera* camera = nullptr; // draws it; what has none lies in front of all that cameras see
    int canvasOrder = 0;            // higher ones lie in front, equal ones in the order of the tree
    float alpha = 1;
    bool isInteractable = true;
    bool takesTouches = true;
    std::optional<Rect> clip; // on the screen; nothing is seen or touched outside of it

    /// For the object and all that lies below it, when these hold for its parent.
    Surroundings Within(const GameObject& object) const;
    /// Whether it has a component that can make them differ from those of its parent.
    static bool MayChangeWithin(const GameObject& object);

    static Surroundings Of(const GameObject& object);

    /// Greater for what lies further in front on the screen.
    std::pair<float, int> Layer() const;
};
