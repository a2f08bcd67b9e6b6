#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

/// Beside the camera of a battle: the two on the field are heard from where the player sees them.
class BattleSoundField : public Component {
public:
    float enemyVolumeNear = 1, enemyVolumeFar = 0.7f; // by how far apart they stand
    // From 0, left, to 1: the ends of what the camera's leaning moves them by
    Vector2 playerPanNear{0.4f, 0.6f}, playerPanFar{0.35f, 0.65f};
    Vector2 enemyPanNear{0.4f, 0.6f}, enemyPanFar{0.25f, 0.75f};
    FIELDS(enemyVolumeNear, enemyVolumeFar, playerPanNear, playerPanFar, enemyPanNear, enemyPanFar)

    void LateUpdate() override;
};
