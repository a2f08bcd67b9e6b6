#include "graphics/stage/Hold.hpp"

#include "engine/animation/Animator.hpp"

#include <algorithm>
#include <utility>

namespace {

constexpr int OVER_THE_BODY = 1; // the animator's layer

}

void Hold::Flinch(Animator& animator) {
    flinching = 1;
    if (lifted <= 0)
        animator.Play("flinch", OVER_THE_BODY);
}

void Hold::Lift(Animator& animator, const std::string& motion) {
    isLifted = true;
    animator.Play(motion, OVER_THE_BODY);
}

void Hold::Follow(Animator& animator, float seconds, bool isActing) {
    if (flinching > 0) {
        constexpr float SECONDS = 0.8f, SOFTER = 5; // it holds the pose for most of the time
        flinching = isActing ? 0 : std::max(flinching - seconds / SECONDS, 0.0f);
        animator.SetLayerWeight(OVER_THE_BODY, std::min(flinching * SOFTER, 1.0f));
    }
    if (isLifted || lifted > 0) {
        constexpr float RISE = 0.14f, FALL = 0.3f; // seconds
        lifted = std::clamp(lifted + (isLifted ? seconds / RISE : -seconds / FALL), 0.0f, 1.0f);
        animator.SetLayerWeight(OVER_THE_BODY, 1 - (1 - lifted) * (1 - lifted)); // faster and faster downwards
    }
}

void Hold::End(Animator& animator) {
    if (std::exchange(lifted, 0.0f) > 0)
        animator.SetLayerWeight(OVER_THE_BODY, 0);
    isLifted = false;
}
