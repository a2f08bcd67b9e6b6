#pragma once

#include "engine/drawing/Texture.hpp"
#include "shell/chrome/UIPanel.hpp"

/// Covers the menu with a grey picture of itself, so that a dialog can lie over it alone.
class FinalCamera : public UIPanel {
public:
    Ref<RawImage> menu;
    FIELDS_OF(UIPanel, menu)

    void MadeUp();

    /// Takes the picture. It lies just under the given canvas order.
    void SetUp(int order);
    void PlayMenuFadein(bool isGrayscale, Callback onFinish);
    void PlayMenuFadeOut(bool isGrayscale, Callback onFinish);

private:
    Routine Fade(float from, float to, Callback onFinish);

    std::shared_ptr<RenderTarget> capture;
    RoutineHandle running;
};
