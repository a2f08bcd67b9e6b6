#include "shell/chrome/UIDialogFade.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "shell/chrome/Easing.hpp"

void UIDialogFade::MadeUp() {
    UIPanel::MadeUp();
    fade->GetTransform().Stretch();
    fade->raycastTarget = false; // the dialog's own touch area covers what lies below
}

void UIDialogFade::PlayFadeIn() {
    if (++holders > 1)
        return;
    Restart(*this, running, FadeProc(true));
}

void UIDialogFade::PlayFadeOut() {
    if (holders == 0 || --holders > 0)
        return;
    Restart(*this, running, FadeProc(false));
}

void UIDialogFade::ForceHide() {
    holders = 0;
    StopCoroutine(running);
    SetDisplay(false);
}

Routine UIDialogFade::FadeProc(bool isIn) {
    const float begin = Display() ? fade->color.a : 0, end = isIn ? FADE_ALPHA : 0;
    SetDisplay(true);
    for (float rest = TARGET_TIME; rest > 0; rest -= Clock().DeltaTime()) {
        fade->color = {0, 0, 0, Easing::ease(Easing::time(rest, TARGET_TIME), begin, end)};
        co_yield NextFrame;
    }
    fade->color = {0, 0, 0, end};
    SetDisplay(isIn);
}
