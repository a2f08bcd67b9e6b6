/*
 * Draws a beam as one long shape with an orb at either end, rebuilt in world space on each late
 * update. Its thickness is the product of the width, the curve at the elapsed time, a flicker and
 * a multiplier that stays at 1 until Terminate lets it fall. The callback given to Terminate waits
 * until that multiplier has dropped below 0, or until the beam is disabled.
 */
#include "graphics/effects/BeamController.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/EffectTime.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/SparkMesh.hpp"

#include <cmath>

void BeamController::Initialize(AnimationCurve newScaleCurve, float newTimeNormalizer) {
    scaleCurve = newScaleCurve.IsEmpty() ? AnimationCurve::Linear(1, 1, 1) : std::move(newScaleCurve);
    timeNormalizer = newTimeNormalizer > 0 ? newTimeNormalizer : 1;
    // Until Aim is called the beam has no length, and Show then gives the renderer a mesh without
    // shapes.
    end = GetTransform().Position();
}

void BeamController::Terminate(float duration, Callback onFinish) {
    if (!IsActiveAndEnabled())
        return onFinish();
    onFinishTermination = std::move(onFinish);
    if (duration > 0) {
        // Falls evenly from wherever it is now: from 1 in 0.5 seconds means 2 a second.
        shrinking = scaleXYMultiplier / duration;
    } else {
        scaleXYMultiplier = 0;
        RunOnce(onFinishTermination);
    }
}

void BeamController::LateUpdate() {
    const float seconds = EffectSeconds();
    elapsedTime += seconds;
    scaleXYMultiplier -= shrinking * seconds;
    if (scaleXYMultiplier < 0) {
        // With both at 0 the next update can't fall below 0 again, so the end is reached once, and
        // the thickness stays 0.
        scaleXYMultiplier = shrinking = 0;
        RunOnce(onFinishTermination);
    }
    Show();
}

void BeamController::Show() {
    auto* const renderer = GetGameObject().Get<MeshRenderer>();
    if (!renderer)
        return;
    constexpr float FLICKER = 0.12f, SPEED = 70, WAVE_SPEED = 14;
    constexpr auto BEAM = std::uint8_t(ParticleSystem::Shape::Beam), ORB = std::uint8_t(ParticleSystem::Shape::Orb);
    const Vector3 start = GetTransform().Position(), half = (end - start) * 0.5f;
    // The sine lets the thickness swing between 0.88 and 1.12 of its value. The curve is read in
    // parts of timeNormalizer, which Initialize keeps above 0: after 1 second of 4 it is read at
    // 0.25.
    const float thickness = width * scaleXYMultiplier * scaleCurve.Evaluate(elapsedTime / timeNormalizer) *
                            (1 + FLICKER * std::sin(elapsedTime * SPEED));
    SparkMesh mesh;
    if (thickness > 0 && half.Length() > 0) {
        mesh.Add(start + half, half, thickness, color, BEAM);
        mesh.Add(start, {}, thickness * 1.7f, color, ORB);
        mesh.Add(end, {}, thickness * 2.2f, color, ORB);
    }
    renderer->SetMesh(mesh.Finish());
    for (const std::shared_ptr<Material>& material : renderer->OwnMaterials()) {
        material->values["_Length"] = {2 * half.Length()};
        material->values["_OffsetZ"] = {elapsedTime * WAVE_SPEED};
    }
}

// Puts back the starting values for the next use, and still runs a callback that waits for the
// shrinking, since whoever gave it would otherwise wait on.
void BeamController::OnDisable() {
    scaleCurve = {};
    elapsedTime = shrinking = 0;
    timeNormalizer = scaleXYMultiplier = 1;
    RunOnce(onFinishTermination);
}
