#include "shell/widgets/AnimationContller.hpp"

#include "shell/chrome/GeneralRoot.hpp"

void AnimationContller::Awake() {
    if (animator)
        animator->SetEnabled(false);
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
    const bool savesEnergy = Application::Current().GetDevice().targetFrameRate == 30;
    const UIParameter& parameter = *GeneralRoot::Instance()->GetUIParameter();
    SetSpeed(sceneAnimation && savesEnergy ? parameter.EnergyConservationAnimationSpeed : speed);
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
    const bool canPlay = HasState(name);
    playingTime = canPlay ? 0 : 1; // what the animator lacks is over at once
    if (canPlay)
        animator->Play(name, layerIndex);
}

bool AnimationContller::HasState(const std::string& name) const {
    return animator && animator->GetGameObject().ActiveInHierarchy() && animator->HasState(name, layerIndex);
}

Routine AnimationContller::WaitForEnd() {
    do
        co_yield NextFrame;
    while (AnimatorIsPlaying());
    stateName.clear();
    animator->SetEnabled(false);
}

Routine AnimationContller::WaitForDesignatedEnd() {
    do
        co_yield NextFrame;
    while (AnimatorIsPlaying());
    if (designationEndStateName.empty() || animator->CurrentState(layerIndex) == designationEndStateName)
        animator->SetEnabled(false);
}

float AnimationContller::AnimatorPlayingTime() {
    if (!animator || !animator->IsActiveAndEnabled())
        playingTime = 1; // an animator that is switched off never gets to its end
    else if (!stateName.empty() && animator->CurrentState(layerIndex) == stateName)
        playingTime = std::min(animator->NormalizedTime(layerIndex), 1.0f);
    return playingTime;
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
    GeneralRoot::Instance()->PlaySe(static_cast<SystemSound>(cueId));
}
