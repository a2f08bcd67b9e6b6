#pragma once

#include "engine/core/Component.hpp"

/// Where the shots of a character fly: it keeps its opponent in sight, unless that one's action throws it off.
class TargetPoint : public Component {
public:
    FIELDS()

    void Update() override;

    /// Where the opponent was seen last.
    Vector3 Position() const { return position; }
    /// Loses sight of the opponent for so long. What is shorter than an earlier loss changes nothing.
    void DisableHoming(float duration);

private:
    Vector3 position;
    float lostTime = 0; // seconds of its side's own time
};
