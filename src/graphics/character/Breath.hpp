#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"

#include <array>
#include <string>

class Animator;

/// Life in whoever stands still, on top of the pose that his motion has just given him: chest, shoulders and hands
/// breathe, hips give way over feet that stay where they are, and a weapon that is held back trembles. Who only waits
/// does more of it, in the manner of his weapon, and shifts his weight now and then.
class Breath : public Component {
public:
    std::string weapon;
    float pace = 1;  // the small and the slight breathe faster
    float zest = 1;  // the merry move more than the calm
    float phase = 0; // of a round: no two do it together
    FIELDS(weapon, pace, zest, phase)

    float effort = 0; // of what he does, up to 1

    void Awake() override;
    /// In as many seconds of the character's own time. A battle that goes fast leaves nobody out of breath.
    void Breathe(float seconds);

private:
    /// A node, as its motion left it and as it was turned from there.
    struct Turned {
        Ref<Transform> node;
        Quaternion posed, shown;

        void TakePose();
        void Turn(Vector3 degrees);
    };
    enum Node {
        Waist,
        Stomach,
        Chest,
        Head,
        LShoulder,
        RShoulder,
        LArm1,
        RArm1,
        LArm2,
        RArm2,
        LHand,
        RHand,
        NodeCount
    };
    struct Leg {
        Turned hip, knee, ankle;
        Vector3 thigh, shin; // from joint to joint, at rest
    };

    void MoveHips(Vector3 move, Vector3 degrees);
    void FollowPose(float seconds);

    std::array<Turned, NodeCount> nodes;
    std::array<Leg, 2> legs;
    Vector3 waistAtRest;
    Ref<Animator> animator;
    Quaternion lastArm;
    float time = 0, tremor = 0;
    float waiting = 0; // how much he only waits, up to 1
    float holding = 0; // how much his weapon is held in one place, up to 1
};
