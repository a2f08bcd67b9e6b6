#pragma once

#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SingletonComponent.hpp"

/// The parts of the interface that all scenes share.
class GeneralRoot : public SingletonComponent<GeneralRoot> {
public:
    Ref<UIRay> ray;
    Ref<UIFade> fade;
    Ref<AndroidBackButton> backButton;
    FIELDS(ray, fade, backButton)
};
