#include "graphics/camera/OrvelCamera.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/animation/FixedTime.hpp"
#include "engine/core/Objects.hpp"
#include "engine/math/FreeRandom.hpp"
#include "graphics/effects/EffectTime.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

/// Round the origin, not through it.
Vector3 MixRound(Vector3 from, Vector3 to, float part) {
    const float start = from.Length(), end = to.Length();
    const Vector3 a = from.Normalized(), b = to.Normalized();
    const float angle = std::acos(std::clamp(Dot(a, b), -1.0f, 1.0f));
    if (start <= 0 || end <= 0 || std::sin(angle) < 1e-4f)
        return Mix(from, to, part);
    const Vector3 way =
        a * (std::sin((1 - part) * angle) / std::sin(angle)) + b * (std::sin(part * angle) / std::sin(angle));
    return way * (start + (end - start) * part);
}

float MixWithin(float from, float to, float part) {
    return from + (to - from) * std::clamp(part, 0.0f, 1.0f);
}

}

void OrvelCamera::Awake() {
    camera = GetGameObject().Get<Camera>();
    animator = simulator ? simulator->GetGameObject().Get<Animator>() : nullptr;
    if (!camera || !animator)
        return Application::Current().GetObjects().Destroy(*this);
    // The order in which they change the picture
    GameObject& object = GetGameObject();
    const auto add = [&]<class Filter>(Filter*) {
        if (!object.Get<Filter>())
            object.Add<Filter>();
    };
    add(static_cast<MRTRenderAura*>(nullptr));
    add(static_cast<MRTRenderGlare*>(nullptr));
    add(static_cast<RadialFilter*>(nullptr));
    add(static_cast<MotionBlurFilter*>(nullptr));
    add(static_cast<RenderColorFilter*>(nullptr));
    add(static_cast<ColorFadeGradationFilter*>(nullptr));
    ApplyCameraFilterParam(normalCameraEntry);
}

bool OrvelCamera::isMotionCameraEnabled() const {
    return simulator && animator && animator->Enabled() && simulator->Parent() != &GetTransform();
}

void OrvelCamera::SetCameraActive(bool active, const GameObject& owner, GameObject* cameraHolder) {
    if (!simulator || !animator)
        return;
    if (active && cameraHolder) {
        simulator->GetGameObject().SetParent(*cameraHolder);
        motionOwner = owner.InstanceId();
    } else if (!active) {
        if (owner.InstanceId() == motionOwner)
            simulator->GetGameObject().SetParent(GetGameObject());
        offsetPosition = {};
    }
    animator->SetEnabled(true);
}

bool OrvelCamera::HasClip(const std::string& clip) const {
    return animator && animator->HasState(clip);
}

void OrvelCamera::ChangeAnimatorPose(const std::string& clip, float mergeTime, float startingTime, float pace) {
    if (!animator)
        return;
    CrossFadeInFixedTime(*animator, clip, mergeTime, 0, startingTime);
    animator->SetFloat(PACE, pace);
}

void OrvelCamera::SetSpeed(float speed) {
    if (animator)
        animator->speed = speed;
}

void OrvelCamera::StartShaking(float duration, Vector2 rangeRadian, float frequency, float frequencyDeflection) {
    currentShakingTime = duration;
    const float deflection = frequency * frequencyDeflection;
    const auto draw = [&] { return FreeRandom::Next(frequency - deflection, frequency + deflection); };
    shakingFrequency = {draw(), draw()};
    shakingRangeRadian = rangeRadian;
}

/// What the clip doesn't say it leaves to the normal camera.
CameraParam OrvelCamera::MotionPose(const CameraParam& normal) {
    CameraParam motion = normal;
    const Vector3 said = std::exchange(simulator->localScale, {1, 1, 1}); // no size: it holds near, far and the angle
    motion.pos = simulator->LocalToWorld().Point(offsetPosition);
    motion.rot = simulator->Rotation();
    if (said.x > 0 && said.x < said.y && said.z > 0 && said.z < 180) {
        motion.near = said.x;
        motion.far = said.y;
        motion.fov = said.z;
    }
    return motion;
}

void OrvelCamera::Shake(CameraParam& pose) {
    if (currentShakingTime <= 0)
        return;
    constexpr float DEGREES = 180 / std::numbers::pi_v<float>;
    pose.rot = pose.rot * Quaternion::Euler(
                              {std::cos(currentShakingTime * shakingFrequency.x) * shakingRangeRadian.x * DEGREES,
                               std::sin(currentShakingTime * shakingFrequency.y) * shakingRangeRadian.y * DEGREES, 0});
    currentShakingTime -= EffectSeconds();
}

void OrvelCamera::LateUpdate() {
    CameraParam pose;
    if (auto* const normal = GetGameObject().Get<NormalCameraBase>())
        pose = normal->CalcCameraParam(GetTransform(), *camera);
    wasLed = isMotionCameraEnabled();
    if (wasLed) {
        const CameraParam motion = MotionPose(pose);
        pose.pos = MixRound(pose.pos, motion.pos, positionBlendRate);
        pose.rot = Mix(pose.rot, motion.rot, rotationBlendRate);
        pose.near = MixWithin(pose.near, motion.near, scaleBlendRate);
        pose.far = MixWithin(pose.far, motion.far, scaleBlendRate);
        pose.fov = MixWithin(pose.fov, motion.fov, scaleBlendRate);
        normalCameraEntry = {};
        if (isPreviewMode) { // black as soon as the action gives the camera back
            SGradientFilterParam& black = normalCameraEntry.gradientParam;
            black = {.isEnable = true, .gradient = {{{0, {0, 0, 0, 1}}}}};
            black.end = 0;
        }
        ApplyCameraFilterParam(motionCameraEntry);
    } else {
        positionBlendRate = rotationBlendRate = scaleBlendRate = 0;
        motionCameraEntry = {};
        motionCameraEntry.glareParam.isEnable = false;
        normalCameraEntry.glareParam = FilterEntry().glareParam; // which is always the same
        ApplyCameraFilterParam(normalCameraEntry);
    }
    Shake(pose);
    GetTransform().SetPosition(pose.pos);
    GetTransform().SetRotation(pose.rot);
    camera->nearClipPlane = pose.near;
    camera->farClipPlane = pose.far;
    camera->fieldOfView = pose.fov;
}

void OrvelCamera::ApplyCameraFilterParam(const FilterEntry& entry) {
    const auto apply = [this]<class Filter, class Param>(Filter*, const Param& param) {
        Filter* const filter = GetGameObject().Get<Filter>();
        if (filter && param.isEnable)
            static_cast<Param&>(*filter) = param;
        if (filter)
            filter->SetEnabled(param.isEnable);
    };
    apply(static_cast<RadialFilter*>(nullptr), entry.radialParam);
    apply(static_cast<ColorFadeGradationFilter*>(nullptr), entry.gradientParam);
    apply(static_cast<MRTRenderGlare*>(nullptr), entry.glareParam);
    apply(static_cast<MRTRenderAura*>(nullptr), entry.auraParam);
    apply(static_cast<RenderColorFilter*>(nullptr), entry.colorParam);
    apply(static_cast<MotionBlurFilter*>(nullptr), entry.motionBlurParam);
}
