/*
 * Small components that each rewrite the rotation or scale of their own object in the late update.
 * Those that need time take it from EffectSeconds; the others work out the rotation afresh from a
 * parent, the outermost object or the character above.
 */
#include "graphics/effects/EffectMovers.hpp"

#include "battle/team/CharacterBase.hpp"
#include "engine/core/GameObject.hpp"
#include "graphics/effects/EffectTime.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

void Rotate::LateUpdate() {
    Transform& transform = GetTransform();
    // Multiplied on the right, the step turns about the object's own axes. Normalizing keeps
    // rounding errors from adding up over many frames.
    transform.localRotation = (transform.localRotation * Quaternion::Euler(rotate * EffectSeconds())).Normalized();
}

void IgnoreParentRotate::OnEnable() {
    // The local rotation at this moment is what LateUpdate later holds in the world, and what
    // OnDisable puts back.
    baseRotation = GetTransform().localRotation;
}

void IgnoreParentRotate::OnDisable() {
    GetTransform().localRotation = baseRotation;
}

void IgnoreParentRotate::LateUpdate() {
    const Transform* root = &GetTransform();
    while (!ignoreRootRotation && root->Parent())
        root = root->Parent();
    GetTransform().SetRotation(ignoreRootRotation ? baseRotation : baseRotation * root->Rotation());
}

void ApplyCharaRootRotation::LateUpdate() {
    if (const auto* const character = GetGameObject().GetInParent<CharacterBase>())
        GetTransform().SetRotation(character->GetTransform().Rotation());
}

/// What appears late in a frame is drawn before it is updated.
void ObjectExpander::OnEnable() {
    elapsedTime = 0;
    Expand();
}

// The curves are read before the time moves on, so the first update still shows their values at 0.
void ObjectExpander::LateUpdate() {
    Expand();
    elapsedTime += EffectSeconds();
}

void ObjectExpander::Expand() {
    GetTransform().localScale = {xScaleCurve.Evaluate(elapsedTime), yScaleCurve.Evaluate(elapsedTime),
                                 zScaleCurve.Evaluate(elapsedTime)};
}

void Aura::LateUpdate() {
    const auto* const character = GetGameObject().GetInParent<CharacterBase>();
    const Transform* const parent = GetTransform().Parent();
    if (!character || !parent || character->isActionInProgress())
        return;
    Quaternion tilt = parent->localRotation;
    // A quaternion and its negative are the same rotation; with w at 0 or above, the arc cosine
    // below gives the shorter way round, at most 90 degrees.
    if (tilt.w < 0)
        tilt = {-tilt.x, -tilt.y, -tilt.z, -tilt.w};
    const Vector3 axis = Vector3{tilt.x, tilt.y, tilt.z}.Normalized();
    const float farthest = subAngleMax * std::numbers::pi_v<float> / 180;
    // The arc cosine of w is half the tilt, and the halves taken below are those that a quaternion
    // needs. A tilt of 40 degrees gives -20 here and so a lean of 20 degrees back; a tilt of 90
    // would give -45 and is held at -22.5 by the default limit. The inner limit keeps rounding
    // above 1 from making the arc cosine NaN.
    const float angle = std::max(-std::acos(std::min(tilt.w, 1.0f)), -farthest); // half of the whole tilt
    const Vector3 turned = axis * std::sin(angle / 2);
    GetTransform().localRotation = {turned.x, turned.y, turned.z, std::cos(angle / 2)};
}
