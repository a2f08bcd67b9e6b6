/*
 * Turns a starting time in seconds into the fraction of the state's length that CrossFade takes.
 */
#include "engine/animation/FixedTime.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/animation/Animators.hpp"

#include <algorithm>

namespace {

/// 0 for a state that isn't there.
float LengthOf(const AnimatorController& controller, const std::string& stateName, int layer) {
    if (layer < 0 || std::size_t(layer) >= controller.layers.size())
        return 0;
    const auto& states = controller.layers[std::size_t(layer)].states;
    const auto state = std::ranges::find(states, stateName, &AnimatorState::name);
    if (state == states.end())
        return 0;
    // The clip's length goes before the state's own, which counts only when the controller has no
    // clip of that name.
    const auto clip = std::ranges::find(controller.clips, state->clip, &AnimationClip::name);
    return clip == controller.clips.end() ? state->length : clip->length;
}

}

void CrossFadeInFixedTime(Animator& animator, const std::string& stateName, float seconds, int layer,
                          float startingTime) {
    const float length =
        startingTime > 0
            ? LengthOf(*Application::Current().GetAnimators().Load(animator.controllerName), stateName, layer)
            : 0;
    // 0.5 seconds into a state of 2 seconds gives 0.25. A length of 0 would divide by zero, so
    // such a state starts at its beginning.
    animator.CrossFade(stateName, seconds, layer, length > 0 ? startingTime / length : 0);
}
