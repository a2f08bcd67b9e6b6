#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/animation/StateBehaviour.hpp"
#include "engine/core/Operation.hpp"

#include <memory>
#include <string>
#include <vector>

/// Moves one field: of a component's class and its name, such as "Transform", "anchoredPosition.x". The field "active"
/// of "GameObject" switches the object on above one half.
struct ClipCurve {
    std::string path; // from the animator's object; empty for itself
    std::string component, field;
    AnimationCurve curve;
    FIELDS(path, component, field, curve)
};

/// Turns an object.
struct ClipRotation {
    std::string path; // from the animator's object; empty for itself
    RotationCurve poses;
    FIELDS(path, poses)
};

/// Calls an operation of a component on the animator's object.
struct ClipEvent {
    float time = 0;
    std::string operation;
    std::string text; // handed to the operation, else the number
    float number = 0;
    FIELDS(time, operation, text, number)

    OperationValue Value() const { return text.empty() ? OperationValue(double(number)) : OperationValue(text); }
};

struct AnimationClip {
    std::string name;
    float length = 0; // in seconds
    bool isLooping = false;
    std::vector<ClipCurve> curves;
    std::vector<ClipRotation> rotations{};
    std::vector<ClipEvent> events;
    FIELDS(name, length, isLooping, curves, rotations, events)
};

enum class ConditionMode { If, IfNot, Greater, Less, Equals, NotEqual };

struct AnimatorCondition {
    std::string parameter;
    ConditionMode mode = ConditionMode::If;
    float threshold = 0;
    FIELDS(parameter, mode, threshold)
};

struct AnimatorTransition {
    std::string to;
    float duration = 0;  // in seconds; until then no other transition begins
    float exitTime = -1; // the normalised time from which on it may begin; any when negative
    std::vector<AnimatorCondition> conditions;
    FIELDS(to, duration, exitTime, conditions)
};

/// One of the clips that a state mixes: it plays alone at its place on the round.
struct RoundClip {
    std::string clip;
    float place = 0; // from 0 to 1, where 1 is 0 again
    FIELDS(clip, place)
};

struct AnimatorState {
    std::string name;
    std::string clip; // without one the state only takes time
    float length = 0; // in seconds, for a state without a clip
    float speed = 1;
    std::string speedParameter; // multiplies the speed
    // In place of one clip: those next to the place that one parameter gives, by the share that the other one gives.
    std::vector<RoundClip> round{};
    std::string placeParameter{}, shareParameter{};
    std::vector<AnimatorTransition> transitions;
    std::vector<BehaviourDescription> behaviours;
    FIELDS(name, clip, length, speed, speedParameter, round, placeParameter, shareParameter, transitions, behaviours)
};

/// A transition from any state leads back to the state that plays only by a trigger.
struct AnimatorLayer {
    std::string name;
    float weight = 1;
    std::vector<AnimatorState> states; // the first is entered first
    std::vector<AnimatorTransition> anyStateTransitions;
    FIELDS(name, weight, states, anyStateTransitions)
};

/// Triggers are parameters too: they fall back to 0 once a transition has used them.
struct AnimatorParameter {
    std::string name;
    float value = 0;
    bool isTrigger = false;
    FIELDS(name, value, isTrigger)
};

/// What a file in content/animators holds:
///
///     {
///         "clips": [{"name": "rise", "length": 0.4,
///                    "curves": [{"path": "window", "component": "Transform", "field": "anchoredPosition.y",
///                                "curve": {"keys": [[0, -1000, 0, 2500], [0.4, 0, 2500, 0]]}}],
///                    "events": [{"time": 0.2, "operation": "PlaySystemSound", "number": 14}]}],
///         "layers": [{"states": [{"name": "wait"}, {"name": "in", "clip": "rise"}]}]
///     }
struct AnimatorController {
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorLayer> layers;
    std::vector<AnimationClip> clips;
    FIELDS(parameters, layers, clips)
};

/// A controller whose clips are exchanged for others, in pairs whose order never changes. An animator takes up a new
/// clip when it next enters a state that plays it.
struct AnimatorOverrideController {
    struct Pair {
        std::string original;
        std::shared_ptr<const AnimationClip> replacement; // the original plays when absent
    };

    explicit AnimatorOverrideController(std::shared_ptr<const AnimatorController> controller);
    void Override(const std::string& original, std::shared_ptr<const AnimationClip> replacement);
    std::shared_ptr<const AnimationClip> ReplacementOf(const std::string& original) const;

    std::shared_ptr<const AnimatorController> controller;
    std::vector<Pair> pairs;
};
