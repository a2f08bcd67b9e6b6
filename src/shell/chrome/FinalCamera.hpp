#pragma once

#include "engine/drawing/Camera.hpp"
#include "engine/drawing/Texture.hpp"
#include "shell/chrome/UIPanel.hpp"

#include <vector>

/// Covers the menu with a blurred picture of itself, so that a dialog can lie over it alone. A dialog over that dialog
/// covers both with a picture of its own. A battle that pauses it holds and blurs.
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

    /// The camera of the battle that Pause holds from now on.
    void SetUp(Camera& motionCamera);
    /// Blurs the battle's picture and then holds it still, or lets it go on. Pauses may lie within each other.
    void Pause(bool isPaused, Callback onFinish);
    /// The battle is over: the same without a slow blur, and grey when it should be.
    void PlayFadein(Callback onFinish, bool isGrayScale, bool isBlur);
    void PlayFadeOut(Callback onFinish, bool isGrayScale);

private:
    struct Cover {
        int order;
        bool isGray = true;
        std::shared_ptr<RenderTarget> capture{}; // as soon as it is drawn
    };

    void ShowLast();
    Routine Fade(float from, float to, Callback onFinish);
    /// How a held battle looks, and whether it gets there by and by.
    struct Hold {
        bool isGray, isBlurred, isBlurSlow;
    };
    void Pause(bool isPaused, Hold hold, Callback onFinish);
    Routine PauseIn(Hold hold, Callback onFinish);
    Routine PauseOut(Hold hold, Callback onFinish);
    Routine BlurBattle(Hold hold, float from, float to);

    std::vector<std::shared_ptr<Cover>> covers;
    RoutineHandle running;

    Ref<Camera> motionCamera;
    int pauses = 0;
    RoutineHandle pausing;
};
