#pragma once

#include "engine/animation/AnimatorController.hpp"
#include "engine/core/ToolkitComponent.hpp"

#include <map>
#include <set>
#include <string>
#include <vector>

/// Plays the states of a controller on its object and what lies below. What it reports follows a Play at once; the pose
/// and the hooks follow when the frame's animators advance.
class Animator : public ToolkitComponent {
public:
    std::string controllerName; // a file in content/animators; the states "in" and "out" are made up without one
    float speed = 1;
    FIELDS(controllerName, speed)

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetController(std::shared_ptr<const AnimatorController> value);
    void SetController(std::shared_ptr<const AnimatorOverrideController> value);

    /// A state that the animator lacks is not played.
    void Play(const std::string& stateName, int layer = 0, float normalizedTime = 0);
    bool HasState(const std::string& stateName, int layer = 0) const;

    /// The state that plays, or the one that a transition leads to; empty without one.
    std::string CurrentState(int layer = 0) const;
    /// 1 at the end, and further on; 1 without a state.
    float NormalizedTime(int layer = 0) const;

    int LayerCount() const { return static_cast<int>(layers.size()); }
    void SetLayerWeight(int layer, float weight);

    void SetFloat(const std::string& parameter, float value);
    void SetInteger(const std::string& parameter, int value) { SetFloat(parameter, static_cast<float>(value)); }
    void SetBool(const std::string& parameter, bool value) { SetFloat(parameter, value ? 1.0f : 0.0f); }
    void SetTrigger(const std::string& parameter) { SetFloat(parameter, 1); }
    float GetFloat(const std::string& parameter) const;

    void Advance(float seconds);

private:
    struct Playing {
        const AnimatorState* state = nullptr;
        const AnimationClip* clip = nullptr;
        double time = 0;                  // normalised
        double eventsUntil = -1;          // events up to this time have been called
        std::vector<std::size_t> targets; // of the clip's curves
        std::vector<std::unique_ptr<StateBehaviour>> behaviours;
        bool isEntered = false;

        float Length() const;
    };
    struct Layer {
        const AnimatorLayer* description;
        float weight;
        Playing current, previous;
        float mixTime = 0, mixDuration = 0; // of the transition from the previous state
    };
    /// A field that clips move.
    struct Target {
        std::string key;
        Ref<GameObject> object;
        Ref<Component> component;
        float* field = nullptr; // absent for the object's activity
        float initial = 0, value = 0, layerValue = 0, layerWeight = 0;
        bool isMoved = false;
    };

    const AnimationClip* FindClip(const std::string& name) const;
    const Layer* FindLayer(int layer) const;
    void Enter(Layer& layer, const AnimatorState& state, float normalizedTime, float mixDuration);
    void FollowTransitions(Layer& layer);
    bool MayFollow(const AnimatorTransition& transition, const Playing& current) const;
    void UseTriggers(const AnimatorTransition& transition);
    void Move(Playing& playing, float seconds) const;
    void CallHooks(Layer& layer, int index);
    void CallEvents(Playing& playing);
    void Sample(const Playing& playing, float weight);
    void MixLayer(float weight);
    void WritePose();
    std::size_t FindTarget(const ClipCurve& curve);

    std::shared_ptr<const AnimatorController> controller;
    std::shared_ptr<const AnimatorOverrideController> overrides;
    std::map<std::string, float> parameters;
    std::vector<Layer> layers;
    std::vector<Target> targets;
};

/// The animators that are switched on.
class Animators {
public:
    void Add(Animator& animator) { running.push_back(&animator); }
    void Remove(Animator& animator);
    void Step(float seconds);

private:
    std::vector<Animator*> running;
};
