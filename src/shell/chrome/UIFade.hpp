#pragma once

#include "shell/chrome/UIFlash.hpp"

/// The cover of scene changes. It is in place, or gone, once the panel's state is Wait.
class UIFade : public UIFlash {
public:
    static constexpr Color colorWhite{1, 1, 1, 1};
    static constexpr Color colorBlack{0, 0, 0, 1};
    static constexpr float defaultTime = 0.15f; // seconds

    Ref<Image> panel; // stays up between the scenes
    FIELDS_OF(UIFlash, panel)

    void MadeUp();
    void Start() override;

    /// For the next fades, until a scene change sets the defaults again.
    void SetFadeParam(Color color, float time);

    void PlayFadeIn() override;
    void PlayFadeOut() override;

    /// Covers the screen at once, for a scene that appears from an already covered one.
    void ReadyToFadeout();
    void ForceHide();
    /// Nothing else is seen.
    bool IsCovering() const { return panel->GetGameObject().Active(); }

private:
    Routine FadeInProc();
    Routine FadeOutProc();

    Color targetColor = colorBlack;
    float targetTime = defaultTime;
};

/// Behaves as the fade.
class UIWipe : public UIFade {
public:
    Maybe<Image> BackGround;
    FIELDS_OF(UIFade, BackGround)
};
