#pragma once

#include "shell/chrome/UIPanel.hpp"

/// A full-screen cover that fades in and out.
class UIFade : public UIPanel {
public:
    FIELDS_OF(UIPanel)

    /// A routine can wait for either: `co_yield fade->PlayFadeIn();`
    RoutineHandle PlayFadeIn() { return Play(1); }
    RoutineHandle PlayFadeOut() { return Play(0); }

private:
    RoutineHandle Play(float targetAlpha);
    Routine FadeProc(float targetAlpha);

    float alpha = 0;
};
