#pragma once

#include "shell/widgets/AnimationContller.hpp"

/// Shows how good friends two are. The day they become so has an effect of its own.
class FriendsNode : public Component {
public:
    enum class ANIM_TYPE { off, effect, on };

    Ref<AnimationContller> Anim; // has a state for each
    Ref<Image> OnImage;
    FIELDS(Anim, OnImage)

    void Play(ANIM_TYPE type);
    /// 0 to 1.
    void Gage(float value) { OnImage->fillAmount = value; }

private:
    Routine EffectProc();

    RoutineHandle effect;
};
