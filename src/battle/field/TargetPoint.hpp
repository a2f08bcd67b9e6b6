#pragma once

#include "engine/core/Component.hpp"
#include "engine/records/EnumNames.hpp"

/// Where the shots of a character fly: it keeps its opponent in sight, unless that one's action throws it off.
class TargetPoint : public Component {
public:
    enum class NearMissMode { None, Left, Right, Back };

    Named<NearMissMode> nearMissMode; // the opponent's side past which it aims
    FIELDS(nearMissMode)

    void Update() override;

    /// Where the opponent was seen last.
    Vector3 Position() const { return position; }
    /// Loses sight of the opponent for so long. Of several losses the first that ends counts.
    void DisableHoming(float duration);

private:
    Vector3 position;
    float lostTime = 0; // seconds of its side's own time
};
