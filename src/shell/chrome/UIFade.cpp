#include "shell/chrome/UIFade.hpp"

#include "engine/Application.hpp"

#include <algorithm>

RoutineHandle UIFade::Play(float targetAlpha) {
    StopAllCoroutines(); // the newest request wins
    return StartCoroutine(FadeProc(targetAlpha));
}

Routine UIFade::FadeProc(float targetAlpha) {
    constexpr float ALPHA_PER_SECOND = 1 / 0.15f;
    SetDisplay(true);
    while (alpha != targetAlpha) {
        co_yield NextFrame;
        const float change = ALPHA_PER_SECOND * Clock().DeltaTime();
        alpha = std::clamp(targetAlpha, alpha - change, alpha + change);
    }
    SetDisplay(alpha > 0);
}
