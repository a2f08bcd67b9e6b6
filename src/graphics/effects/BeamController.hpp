#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

/// A beam of light from its object to a point. Its thickness follows a curve over the life of the shot that it belongs
/// to; when that ends, it shrinks away. The mesh renderer beside it shows it.
class BeamController : public ToolkitComponent {
public:
    float width = 0.16f; // half of it
    Color color;         // it is white within
    FIELDS(width, color)

    /// A curve without keys is a constant 1.
    void Initialize(AnimationCurve scaleCurve, float timeNormalizer);
    /// In the world.
    void Aim(Vector3 target) { end = target; }
    /// The callback runs at once when the beam is switched off.
    void Terminate(float duration, Callback onFinish);

    void LateUpdate() override;
    void OnDisable() override;

private:
    void Show();

    AnimationCurve scaleCurve;
    Vector3 end;
    float elapsedTime = 0, timeNormalizer = 1;  // seconds
    float scaleXYMultiplier = 1, shrinking = 0; // a second
    Callback onFinishTermination;
};
