#pragma once

#include "engine/drawing/Texture.hpp"
#include "shell/chrome/UIPanel.hpp"

#include <vector>

/// Covers the menu with a blurred picture of itself, so that a dialog can lie over it alone. A dialog over that dialog
/// covers both with a picture of its own.
class FinalCamera : public UIPanel {
public:
    Ref<RawImage> menu;
    FIELDS_OF(UIPanel, menu)

    void MadeUp();

    /// Takes the picture of all that lies below this canvas order, where it will lie itself.
    void SetUp(int order);
    void PlayMenuFadein(bool isGrayscale, Callback onFinish);
    void PlayMenuFadeOut(bool isGrayscale, Callback onFinish);
    /// The dialogs have gone without a fade.
    void ForceHide();

private:
    struct Cover {
        int order;
        std::shared_ptr<RenderTarget> capture{}; // as soon as it is drawn
    };

    void ShowLast();
    Routine Fade(float from, float to, Callback onFinish);

    std::vector<std::shared_ptr<Cover>> covers;
    RoutineHandle running;
};
