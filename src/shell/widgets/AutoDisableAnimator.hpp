#pragma once

#include "engine/animation/Animator.hpp"

/// Switches the animator off when its state is entered or left. The pose of that frame is still taken.
class AutoDisableAnimator : public StateBehaviour {
public:
    bool disableOnEnter = false;
    bool disableOnExit = false;
    FIELDS(disableOnEnter, disableOnExit)

    void OnStateEnter(Animator& animator, const AnimatorStateInfo&, int) override {
        if (disableOnEnter)
            animator.SetEnabled(false);
    }
    void OnStateExit(Animator& animator, const AnimatorStateInfo&, int) override {
        if (disableOnExit)
            animator.SetEnabled(false);
    }
};
