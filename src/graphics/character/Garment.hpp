#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"
#include "graphics/character/Spring.hpp"

#include <array>
#include <vector>

/// Hangs skirt and cloak around the legs, wherever these go, and spreads them on the ground around who sits there. Both
/// follow nodes of their own, the hinges at their upper edge; a cloak and the front of a robe have others half-way
/// down.
class Garment : public Component {
public:
    float length = 0; // of the skirt
    float flare = 1;  // how far it stands off below, in parts of what others do
    FIELDS(length, flare)

    void Awake() override;
    /// In as many seconds of the character's own time.
    void Hang(float seconds);

private:
    /// Places along it, from the thigh to the heel, as they are now.
    using Leg = std::array<Vector3, 7>;

    struct Panel {
        Ref<Transform> hinge;
        float ahead = 1;      // -1 behind the legs
        bool isLower = false; // it hangs from another one, whichever way that points
        float aside = 0;      // the side that it covers; 0: both
        float flare = 0;      // the angle at which it hangs at rest
        float flareAside = 0;
        float room = 0;   // for the legs
        float length = 0; // what lies farther down doesn't push it
        float angle = 0;  // by which they push it outwards
        float angleAside = 0;
        float plumb = 0; // the angle at which a cloak would hang straight down
        bool isCloak() const { return aside == 0; }
        bool IsBeside(Vector3 from) const;
    };
    /// Of a panel, as its parent sees it now.
    struct Hinge {
        Matrix toParent;
        Vector3 place;
        float plumb; // the angle that points straight down
        bool isUpright;

        float Falls() const;
    };
    /// Outwards, in degrees from where a panel hangs at rest: by its weight alone, though not through the ground, and
    /// at most, whatever pushes it.
    struct Turn {
        float atRest, farthest;
    };

    Leg Place(std::size_t side) const;
    Hinge HingeOf(const Panel& panel) const;
    Turn HangSkirt(const Panel& panel, const Hinge& hinge, const std::array<Leg, 2>& legs) const;
    Turn HangRobe(const Panel& panel, const Hinge& hinge) const;
    Turn HangCloak(const Panel& panel, const Hinge& hinge) const;
    void PushByLegs(const Panel& panel, const Hinge& hinge, const std::array<Leg, 2>& legs, float& angle,
                    float& angleAside) const;
    /// Only a cloak hangs over something.
    void PushBySkirt(const Panel& cloak, const Hinge& hinge, float& angle) const;
    void Push(Panel& panel, const std::array<Leg, 2>& legs, float& angle, float& angleAside) const;
    Vector3 PlaceOn(const Panel& panel, float part) const;
    float Trail() const;
    float Gather(Transform& hinge, float whole) const;
    float AngleOnGround(const Transform& hinge, Vector3 outwards, float reach) const;

    /// What swings on when the body stops.
    float Swing(float seconds);
    float Billow(const Panel& panel, float swing) const;

    struct Joints {
        Ref<Transform> hip, knee, ankle;
    };
    std::array<Joints, 2> joints; // of the left leg and the right one
    /// What covers the hip, between two panels.
    struct Side {
        Ref<Transform> hinge;
        std::size_t front = 0; // the panel before it; the next one is behind it
        float angle = 0;       // outwards
    };
    std::array<Side, 2> sides;
    std::vector<Panel> panels;
    Ref<Transform> shoulders; // from which a cloak hangs
    bool isRobe = false;
    Vector3 lastPlace; // of the hips
    bool hasLastPlace = false;
    Spring<float> swing; // backwards, in degrees
    float time = 0;      // for which a light breeze has blown
};
