#pragma once

#include "shell/widgets/AnimationContller.hpp"

/// Holds the animations of a menu's button.
class UIMenuButton : public Component {
public:
    Ref<AnimationContller> animController;
    FIELDS(animController)

    const Ref<AnimationContller>& GetAnimationController() const { return animController; }
};
