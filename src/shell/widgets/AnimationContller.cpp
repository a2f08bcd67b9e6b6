#include "shell/widgets/AnimationContller.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/UIParameter.hpp"

#include <algorithm>

void AnimationContller::Awake() {
    SetEnable(false);
}

void AnimationContller::OnEnable() {
    NormalSpeed();
}

void AnimationContller::OnDisable() {
    stateName.clear();
    functionEventList.clear();
}

void AnimationContller::Play(const std::string& name, [[maybe_unused]] bool isForce, float speed, bool isLoop) {
    if (!animator)
        return;
    if (layerIndex >= 1)
        animator->SetLayerWeight(layerIndex, 1);
    StopAllCoroutines();
    Begin(name);
    constexpr int SAVING_FRAME_RATE = 30;
    if (sceneAnimation && Application::Current().GetDevice().targetFrameRate == SAVING_FRAME_RATE)
        speed = GeneralRoot::Instance()->GetUIParameter()->EnergyConservationAnimationSpeed;
    SetSpeed(speed);
    if (!isLoop && GetGameObject().ActiveInHierarchy())
        StartCoroutine(WaitForEnd());
}

void AnimationContller::PlayDesignation(const std::string& name, [[maybe_unused]] bool isForce, float speed) {
    if (!animator)
        return;
    Begin(name);
    SetSpeed(speed);
    StopCoroutine(designationEnd);
    if (GetGameObject().ActiveInHierarchy())
        designationEnd = StartCoroutine(WaitForDesignatedEnd());
}

void AnimationContller::PlayEnd() {
    if (animator)
        StartState(endStateName);
}

void AnimationContller::Begin(const std::string& name) {
    animator->SetEnabled(true);
    functionIndex = -1;
    StartState(name);
}

void AnimationContller::StartState(const std::string& name) {
    stateName = name;
    if (HasState(name))
        animator->Play(name, layerIndex);
}

bool AnimationContller::HasState(const std::string& name) const {
    return animator && animator->GetGameObject().ActiveInHierarchy() && animator->HasState(name, layerIndex);
}

Routine AnimationContller::WaitForEnd() {
    do
        co_yield NextFrame;
    while (AnimatorIsPlaying());
    // By a transition of its own, or because somebody else plays it too.
    const bool hasMovedOn = HasState(stateName) && animator->CurrentState(layerIndex) != stateName;
    if (!hasMovedOn)
        SetEnable(false);
    stateName.clear();
}

Routine AnimationContller::WaitForDesignatedEnd() {
    do
        co_yield NextFrame;
    while (AnimatorIsPlaying());
    if (designationEndStateName.empty() || (animator && animator->CurrentState(layerIndex) == designationEndStateName))
        SetEnable(false);
}

/// What the animator lacks, has left or can't get to the end of is over: whoever waits for it would wait for ever.
float AnimationContller::AnimatorPlayingTime() const {
    const bool isInState = animator && animator->IsActiveAndEnabled() && !stateName.empty() &&
                           animator->CurrentState(layerIndex) == stateName;
    return isInState ? std::clamp(animator->NormalizedTime(layerIndex), 0.0f, 1.0f) : 1;
}

void AnimationContller::SetEnable(bool value) {
    if (animator)
        animator->SetEnabled(value);
}

void AnimationContller::SetFloat(const std::string& name, float value) {
    if (animator)
        animator->SetFloat(name, value);
}

void AnimationContller::SetSpeed(float speed) {
    if (animator)
        animator->speed = speed;
}

void AnimationContller::CallKeyAnimationFunction(const std::string& key) {
    if (const auto found = functionEventList.find(key); found != functionEventList.end()) {
        const Callback action = found->second;
        action();
    }
}

void AnimationContller::PlaySystemSound(int cueId) {
    GeneralRoot::Instance()->PlaySe(cueId);
}
