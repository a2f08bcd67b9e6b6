#pragma once

#include "engine/drawing/Texture.hpp"
#include "shell/chrome/UIPanel.hpp"

#include <vector>

/// Covers the menu with a blurred, grey picture of itself, so that a dialog can lie over it alone. A dialog over that
/// dialog covers both with a picture of its own.
class FinalCamera : public UIPanel {
public:
    Ref<RawImage> menu;
    FIELDS_OF(UIPanel, menu)

    void MadeUp();

    /// Takes the picture. It lies just under the given canvas order.
    void SetUp(int order);
    void PlayMenuFadein(bool isGrayscale, Callback onFinish);
    void PlayMenuFadeOut(bool isGrayscale, Callback onFinish);
    /// The dialogs have gone without a fade.
    void ForceHide();

private:
    struct Cover {
        int order;
        std::shared_ptr<RenderTarget> capture;
    };

    void ShowLast();
    Routine Fade(float from, float to, Callback onFinish);

    std::vector<Cover> covers;
    RoutineHandle running;
};
