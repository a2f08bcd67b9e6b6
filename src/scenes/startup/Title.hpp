#pragma once

#include "assets/data/TitleSpriteData.hpp"
#include "scenes/startup/GreetingScreen.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The title. A touch leads into the game, once app, terms and the player's data are the newest.
class Title : public GreetingScreen {
public:
    static constexpr const char* TAG = "Title";

    Asset<TitleSpriteData> sprites;
    std::vector<Ref<Image>> titleLogoimage;
    Ref<Image> anniversaryLogoImage;
    Ref<TextExpansion> version, userId;
    Ref<AnimationContller> titleLogoEffectAnimation, tapAnimation;
    FIELDS_OF(GreetingScreen, sprites, titleLogoimage, anniversaryLogoImage, version, userId, titleLogoEffectAnimation,
              tapAnimation)
    OPERATIONS(TouchScreen, OpenSupportMenuDialog, OnInquiryButtonPressed)

    void SetUpScene() override;
    void TouchScreen();
    void OpenSupportMenuDialog();
    void OnInquiryButtonPressed();

    /// Its back key quits the game, if the player is sure.
    static void LetQuit(SceneBase& scene);

protected:
    void FadeinStart() override;

private:
    Routine BGMWait();
    Routine FadeinWait();
    Routine TitleProcessing();
    Routine NewPlayerProc();
    void WaitForTouch();
};
