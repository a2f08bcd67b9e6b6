#include "shell/widgets/AnimationContller.hpp"

void AnimationContller::MadeUp() {}

void AnimationContller::Play(const std::string& stateName) {
    if (animator)
        animator->Play(stateName);
}

bool AnimationContller::AnimatorIsPlaying() const {
    // An animator that is switched off never gets to its end.
    return animator && animator->IsActiveAndEnabled() && animator->NormalizedTime() < 1;
}
