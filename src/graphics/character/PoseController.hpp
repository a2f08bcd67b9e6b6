#pragma once

#include "engine/animation/Animator.hpp"

/// Shows a character in one moment of a motion, or lets it play that to its end once.
class PoseController : public Component {
public:
    Maybe<Animator> chara;
    std::string clip;    // a state of the animator
    float animTime = 0;  // from 0 to 1
    bool isPlay = false; // until its end
    FIELDS(chara, clip, animTime, isPlay)

    void Update() override;
};
