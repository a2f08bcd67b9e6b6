#include "shell/chrome/BackdropHold.hpp"

#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

BackdropHold::BackdropHold() : backdrop(GeneralRoot::Instance()->UIBackgroundPanel()) {
    GeneralRoot::Instance()->PlaceBackdrop(SceneRoot::Instance()->TopOrder() + CanvasOrder::NEXT_SCENE);
    backdrop->PlayFadeIn();
}

BackdropHold::~BackdropHold() {
    if (backdrop)
        backdrop->PlayFadeOut();
}
