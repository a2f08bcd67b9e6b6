#include "shell/chrome/UIFlash.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/Easing.hpp"

void UIFlash::MadeUp() {
    UIPanel::MadeUp();
    image->GetTransform().Stretch();
    image->color.a = 0;
}

Routine UIFlash::PlayFlashIn(Color color, float targetTime) {
    SetDisplay(true);
    for (float rest = targetTime; rest > 0; rest -= Clock().DeltaTime()) {
        image->color = {color.r, color.g, color.b, Easing::ease(Easing::time(rest, targetTime))};
        co_yield NextFrame;
    }
    image->color = {color.r, color.g, color.b, 1};
}

Routine UIFlash::PlayFlashOut(Color color, float targetTime) {
    SetDisplay(true);
    for (float rest = targetTime; rest > 0; rest -= Clock().DeltaTime()) {
        image->color = {color.r, color.g, color.b, 1 - Easing::ease(Easing::time(rest, targetTime))};
        co_yield NextFrame;
    }
    image->color = {color.r, color.g, color.b, 0};
    SetDisplay(false);
}
