#pragma once

#include "engine/ui/Toolkit.hpp"

#include <map>
#include <string>

/// Plays an animator's states, and tells when the last one has ended.
class AnimationContller : public Component {
public:
    Ref<Animator> animator;
    std::string endStateName; // what PlayEnd plays
    FIELDS(animator, layerIndex, endStateName, designationEndStateName)
    OPERATIONS(CallKeyAnimationFunction, CallAnimationFunction, PlaySystemSound, Clear)

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    const Ref<Animator>& HoldingAnimator() const { return animator; }
    void SetLayerIndex(int value) { layerIndex = value; }

    /// Switches the animator off at the end, so that the object stays as it is then, unless the animator has gone on to
    /// another state; one that loops goes on. A state always begins anew: `isForce` changes nothing.
    void Play(const std::string& name, bool isForce = false, float speed = 1, bool isLoop = false);
    /// Leaves the animator on at the end when it is in another state than the designated one.
    void PlayDesignation(const std::string& name, bool isForce = false, float speed = 1);
    void SetDesignationEndStateName(const std::string& value) { designationEndStateName = value; }
    void PlayEnd();
    bool HasState(const std::string& name) const;

    /// 0 to 1.
    float AnimatorPlayingTime() const;
    bool AnimatorIsPlaying() const { return AnimatorPlayingTime() < 1; }
    const std::string& NowState() const { return stateName; }

    void SetInteger(const std::string& name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetBool(const std::string& name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
    void SetFloat(const std::string& name, float value);
    void SetTrigger(const std::string& name) { SetFloat(name, 1); }

    /// Whether the animator is switched on.
    bool Enable() const { return animator && animator->Enabled(); }
    void SetEnable(bool value);

    float MotionSpeed() const { return animator ? animator->speed : 0; }
    void SetSpeed(float speed);
    void NormalSpeed() { SetSpeed(1); }
    void Skip() { SetSpeed(99999); }
    void Stop() { SetSpeed(0); }

    /// It moves a whole screen, which has a speed of its own while the app saves energy.
    void SetSceneAnimation() { sceneAnimation = true; }

    /// For events in the clips. The first action of a key stays.
    void AddFunctionEvent(const std::string& key, Callback action) { functionEventList.emplace(key, action); }
    void CallKeyAnimationFunction(const std::string& key);
    void CallAnimationFunction(int index) { functionIndex = index; }
    int AnimatorFunctionIndex() const { return functionIndex; }
    void PlaySystemSound(int cueId);
    void Clear() { functionIndex = -1; }

private:
    void Begin(const std::string& name);
    void StartState(const std::string& name);
    Routine WaitForEnd();
    Routine WaitForDesignatedEnd();

    int layerIndex = 0;
    std::string designationEndStateName;
    std::string stateName;
    int functionIndex = -1;
    bool sceneAnimation = false;
    std::map<std::string, Callback> functionEventList;
    RoutineHandle designationEnd;
};
