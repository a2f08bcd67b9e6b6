#include "shell/chrome/UIPanel.hpp"

void UIPanel::MadeUp() {
    constexpr int ABOVE_ALL_SCENES = 1'000'000;
    GetGameObject().Add<Canvas>().order = ABOVE_ALL_SCENES;
}
