#include "shell/chrome/UIDialogFade.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/Easing.hpp"

void UIDialogFade::MadeUp() {
    UIPanel::MadeUp();
    fade->GetTransform().Stretch();
    fade->raycastTarget = false; // the dialog's own touch area covers what lies below
}

void UIDialogFade::PlayFadeIn() {
    if (++holders > 1)
        return;
    StopCoroutine(running);
    running = StartCoroutine(FadeProc(true));
}

void UIDialogFade::PlayFadeOut() {
    if (holders == 0 || --holders > 0)
        return;
    StopCoroutine(running);
    running = StartCoroutine(FadeProc(false));
}

void UIDialogFade::ForceHide() {
    holders = 0;
    StopCoroutine(running);
    SetDisplay(false);
}

Routine UIDialogFade::FadeProc(bool isIn) {
    SetDisplay(true);
    for (float rest = TARGET_TIME; rest > 0; rest -= Clock().DeltaTime()) {
        const float progress = Easing::ease(Easing::time(rest, TARGET_TIME));
        fade->color = {0, 0, 0, FADE_ALPHA * (isIn ? progress : 1 - progress)};
        co_yield NextFrame;
    }
    fade->color = {0, 0, 0, isIn ? FADE_ALPHA : 0};
    SetDisplay(isIn);
}
