#include "shell/widgets/AnimationContller.hpp"

void AnimationContller::MadeUp() {
    constexpr float DEFAULT_SECONDS = 0.1f;
    animator->AddState("in", DEFAULT_SECONDS);
    animator->AddState("out", DEFAULT_SECONDS);
}

void AnimationContller::Play(const std::string& stateName) {
    if (animator)
        animator->Play(stateName);
}

bool AnimationContller::AnimatorIsPlaying() const {
    // An animator that is switched off never gets to its end.
    return animator && animator->IsActiveAndEnabled() && animator->NormalizedTime() < 1;
}
