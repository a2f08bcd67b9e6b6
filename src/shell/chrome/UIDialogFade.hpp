#pragma once

#include "shell/chrome/UIPanel.hpp"

/// The darkened backdrop behind dialogs. Dialogs over dialogs share it: it comes with the first and goes with the last.
class UIDialogFade : public UIPanel {
public:
    static constexpr float FADE_ALPHA = 0.6f;
    static constexpr float TARGET_TIME = 0.3f; // seconds

    Ref<Image> fade;
    FIELDS_OF(UIPanel, fade)

    void MadeUp();
    void PlayFadeIn() override;
    void PlayFadeOut() override;

    /// Whoever still holds it has gone.
    void ForceHide();

private:
    Routine FadeProc(bool isIn);

    int holders = 0;
    RoutineHandle running;
};
