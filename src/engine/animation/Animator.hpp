#pragma once

#include "engine/animation/AnimatorController.hpp"
#include "engine/animation/Moved.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/ToolkitComponent.hpp"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Plays the states of a controller on its object and what lies below. What it reports follows a Play at once; the pose
/// and the hooks follow when the frame's animators advance. What only the state before has moved goes back to its first
/// value, so an empty state resets.
class Animator : public ToolkitComponent {
public:
    std::string controllerName; // that `Animators::Load` knows; the states "in" and "out" are made up without one
    float speed = 1;
    FIELDS(controllerName, speed)

    void Awake() override { FollowName(); }
    void OnEnable() override;
    void OnDisable() override;

    /// In place of the one that the name asks for.
    void SetController(std::shared_ptr<const AnimatorController> value);
    void SetController(std::shared_ptr<const AnimatorOverrideController> value);

    /// A state that the animator lacks is not played.
    void Play(const std::string& stateName, int layer = 0, float normalizedTime = 0);
    /// The state that plays goes over into this one, in so many seconds.
    void CrossFade(const std::string& stateName, float seconds, int layer = 0, float normalizedTime = 0);
    bool HasState(const std::string& stateName, int layer = 0);

    /// The state that plays, or the one that a transition leads to; empty without one.
    std::string CurrentState(int layer = 0) const;
    /// 1 at the end, and further on; 1 without a state.
    float NormalizedTime(int layer = 0) const;
    AnimatorStateInfo CurrentStateInfo(int layer = 0) const;
    static std::int32_t HashOf(std::string_view stateName);

    int LayerCount() const { return static_cast<int>(layers.size()); }
    /// The share of the layer in what it moves. The lowest layer always has all of it.
    void SetLayerWeight(int layer, float weight);

    void SetFloat(const std::string& parameter, float value);
    void SetInteger(const std::string& parameter, int value) { SetFloat(parameter, static_cast<float>(value)); }
    void SetBool(const std::string& parameter, bool value) { SetFloat(parameter, value ? 1.0f : 0.0f); }
    void SetTrigger(const std::string& parameter) { SetFloat(parameter, 1); }
    float GetFloat(const std::string& parameter) const;

    void Advance(float seconds);

private:
    /// What the curves and the rotations of a clip move.
    struct Targets {
        std::vector<std::size_t> fields, nodes;
    };
    using Behaviours = std::vector<std::shared_ptr<StateBehaviour>>;

    struct PlayedClip {
        std::shared_ptr<const AnimationClip> clip;
        const Targets* targets = nullptr;
        float place = 0; // on the state's round
    };
    struct Playing {
        const AnimatorState* state = nullptr;
        std::vector<PlayedClip> clips; // the first one gives the length and the events
        double time = 0;               // normalised
        double eventsUntil = -1;       // events up to this time have been called
        bool isEntered = false;        // its hooks have been called

        const AnimationClip* Clip() const { return clips.empty() ? nullptr : clips.front().clip.get(); }
        AnimatorStateInfo Info() const;
    };
    struct Layer {
        const AnimatorLayer* description;
        float weight;
        float posedWeight = 0; // of the last frame
        Playing current, previous;
        float mixTime = 0, mixDuration = 0;
        bool isArriving = false; // the previous state still has a share, or must give back what it moved
    };
    struct MovedField {
        std::string name;
        Ref<GameObject> object; // whose activity it is
        Ref<Component> component;
        float* field = nullptr; // in the component
        Moved<float> value;
    };
    struct MovedNode {
        std::string path;
        Ref<Transform> node;
        Moved<Quaternion> rotation;
    };

    void FollowName();
    void Use(std::shared_ptr<const AnimatorController> value,
             std::shared_ptr<const AnimatorOverrideController> clipsInstead);
    std::shared_ptr<const AnimationClip> FindClip(const std::string& name) const;
    const Layer* FindLayer(int layer) const;

    void Enter(Layer& layer, const AnimatorState& state, float normalizedTime, float mixDuration);
    void AddClip(Playing& playing, const std::string& name, float place);
    void Move(Playing& playing, float seconds) const;
    void FollowTransitions(Layer& layer);
    bool MayFollow(const AnimatorTransition& transition, const Playing& current) const;
    bool IsTrigger(const AnimatorCondition& condition) const;

    void CallHooks(int layer);
    const Behaviours& BehavioursOf(const AnimatorState* state);
    void CallEvents(int layer, Playing Layer::* playing);
    void Call(const ClipEvent& event);

    const Targets& TargetsOf(const std::shared_ptr<const AnimationClip>& clip);
    std::size_t FindField(const ClipCurve& curve);
    std::size_t FindNode(const std::string& path);
    void Pose(Layer& layer, float weight);
    void Sample(const Playing& playing, float weight);
    void SampleRound(const Playing& playing, float weight);
    void Sample(const PlayedClip& played, double normalizedTime, float weight);
    void WritePose();

    std::optional<std::string> followedName;
    std::shared_ptr<const AnimatorController> controller;
    std::shared_ptr<const AnimatorOverrideController> overrides;
    std::map<std::string, float> parameters;
    std::vector<Layer> layers;
    std::map<const AnimatorState*, Behaviours> behaviours;
    std::vector<MovedField> fields;
    std::vector<MovedNode> nodes;
    std::map<std::shared_ptr<const AnimationClip>, Targets> clipTargets;
};
