#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

/// Gives an object the states of a controller, such as "HudView" for what comes and goes.
inline AnimationContller& AddStates(GameObject& object, const std::string& controllerName) {
    auto& animator = object.Add<Animator>();
    animator.controllerName = controllerName;
    auto& states = object.Add<AnimationContller>();
    states.animator = &animator;
    return states;
}
