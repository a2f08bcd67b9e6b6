#pragma once

#include "engine/math/Vector.hpp"

#include <optional>
#include <utility>
#include <vector>

class Camera;
class GameObject;
class Transform;

/// What holds for an object of the interface because of the canvases, groups and masks that it lies in. Drawing and
/// touches go by the same rules: what is seen in front takes the touch.
struct Surroundings {
    /// Of a mask that lies turned.
    struct Side {
        Vector2 from, way;
        /// Above 0 for what it leaves.
        float operator()(Vector2 point) const {
            const Vector2 off = point - from;
            return way.x * off.y - way.y * off.x;
        }
    };

    bool isShown = true;
    const Camera* camera = nullptr; // draws it; what has none lies in front of all that cameras see
    int canvasOrder = 0;            // higher ones lie in front, equal ones in the order of the tree
    float alpha = 1;
    bool isInteractable = true;
    bool takesTouches = true;
    std::optional<Rect> clip; // on the screen; nothing is seen or touched outside of it
    std::vector<Side> sides;  // nor beyond these, which aren't upright

    /// For the object and all that lies below it, when these hold for its parent.
    Surroundings Within(const GameObject& object) const;
    /// Whether it has a component that can make them differ from those of its parent.
    static bool MayChangeWithin(const GameObject& object);

    static Surroundings Of(const GameObject& object);

    bool IsCutOff(Vector2 point) const;

    /// Greater for what lies further in front on the screen.
    std::pair<float, int> Layer() const;

private:
    void CutAround(const Transform& mask);
};
