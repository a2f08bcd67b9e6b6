/*
 * While held, it sets the clip to animTime on each update, so a changed animTime shows; while
 * playing, it reads animTime back from the animator.
 */
#include "graphics/character/PoseController.hpp"

#include <algorithm>

void PoseController::Update() {
    if (!chara || clip.empty())
        return;
    if (!isPlay || chara->CurrentState() != clip)
        chara->Play(clip, 0, animTime);
    animTime = std::min(chara->NormalizedTime(), 1.0f);
    isPlay = isPlay && animTime < 1;
    chara->speed = isPlay ? 1 : 0;
}
