#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/core/Component.hpp"

/// Lets the pattern in the particles beside it flow, by curves over the duration of their system: how far it has come
/// to the side and upwards, and how strong it is.
class DistortionParticleController : public Component {
public:
    AnimationCurve curveScrollSpeedU, curveScrollSpeedV, curveIntensity;
    FIELDS(curveScrollSpeedU, curveScrollSpeedV, curveIntensity)

    void LateUpdate() override;
};
