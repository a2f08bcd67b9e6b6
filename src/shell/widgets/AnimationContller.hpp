#pragma once

#include "engine/ui/Toolkit.hpp"

/// Plays an animator's states, and tells when the last one has ended.
class AnimationContller : public Component {
public:
    Ref<Animator> animator;
    FIELDS(animator)

    void MadeUp();
    void Play(const std::string& stateName);
    bool AnimatorIsPlaying() const;
};
