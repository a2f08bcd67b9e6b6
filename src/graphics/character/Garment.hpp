#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <vector>

/// Hangs skirt and cloak around the legs, wherever these go. Both follow nodes of their own, the hinges at their upper
/// edge.
class Garment : public Component {
public:
    float shin = 0;   // how far down it the skirt reaches
    float length = 0; // of the skirt
    FIELDS(shin, length)

    void Awake() override;
    /// In as many seconds of the character's own time.
    void Hang(float seconds);

private:
    struct Leg {
        Ref<Transform> knee, ankle;
    };
    struct Panel {
        Ref<Transform> hinge;
        float ahead = 1;         // -1 behind the legs
        float flare = 0;         // the angle at which it hangs at rest
        float room = 0;          // for the legs
        float ankle = 0;         // how far down the shin it reaches
        std::vector<Leg> legs{}; // that push it
        float angle = 0;         // by which they do
    };

    float Pushed(const Panel& panel) const;
    Vector3 HemOf(const Panel& panel) const;

    std::vector<Panel> panels;
};
