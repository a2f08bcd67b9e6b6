/*
 * Reads three curves at the particle system's time, in parts of its duration, and writes their
 * values into the renderer's own materials on each late update.
 */
#include "graphics/effects/DistortionParticleController.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/ParticleSystem.hpp"

void DistortionParticleController::LateUpdate() {
    const auto* const particles = GetGameObject().Get<ParticleSystem>();
    auto* const renderer = GetGameObject().Get<MeshRenderer>();
    if (!particles || !renderer || particles->duration <= 0)
        return;
    // After 0.5 seconds of 2 the curves are read at 0.25. The check above keeps the divisor above
    // 0; nothing here limits the part to 1.
    const float part = particles->Time() / particles->duration;
    for (const std::shared_ptr<Material>& material : renderer->OwnMaterials()) {
        material->values["_distortionScrollSpeedU"] = {curveScrollSpeedU.Evaluate(part)};
        material->values["_distortionScrollSpeedV"] = {curveScrollSpeedV.Evaluate(part)};
        material->values["_distortionIntensity"] = {curveIntensity.Evaluate(part)};
    }
}
