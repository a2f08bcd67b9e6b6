#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <string>
#include <vector>

/// Hangs skirt and cloak around the legs, wherever these go. Both follow nodes of their own, the hinges at their upper
/// edge.
class Garment : public Component {
public:
    float shin = 0; // how far down it the skirt reaches
    FIELDS(shin)

    void Awake() override;
    /// In as many seconds of the character's own time.
    void Hang(float seconds);

private:
    struct Leg {
        Ref<Transform> hip, knee, ankle;
    };
    struct Panel {
        Ref<Transform> hinge;
        float ahead = 1;         // -1 behind the legs
        float flare = 0;         // the angle at which it hangs at rest
        float room = 0;          // for the legs, and what they wear
        float ankle = 0;         // how far down the shin it reaches
        std::vector<Leg> legs{}; // that push it
        float angle = 0;         // by which they do
    };

    Transform* Node(const std::string& name) const;
    static float Pushed(const Panel& panel);

    std::vector<Panel> panels;
};
