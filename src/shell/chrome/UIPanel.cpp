#include "shell/chrome/UIPanel.hpp"

void UIPanel::MadeUp() {
    constexpr int ABOVE_ALL_SCENES = 1'000'000;
    if (!GetGameObject().Get<Canvas>())
        GetGameObject().Add<Canvas>().order = ABOVE_ALL_SCENES;
    GetTransform().Stretch();
}

void UIPanel::Start() {
    panelState = PanelState::Wait;
    SetDisplay(false);
}

void UIPanel::PlayFadeIn() {
    Play("in", PanelState::In);
}

void UIPanel::PlayFadeOut() {
    Play("out", PanelState::Out);
}

void UIPanel::DoneEnd() {
    SetDisplay(false);
    panelState = PanelState::Wait;
}

void UIPanel::Play(const std::string& stateName, PanelState state) {
    SetDisplay(true);
    if (animationContller)
        animationContller->Play(stateName);
    panelState = state;
    StartCoroutine(WaitForAnimation());
}

Routine UIPanel::WaitForAnimation() {
    co_yield NextFrame;
    if (!animationContller)
        co_return;
    while (animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    if (panelState == PanelState::In)
        DoneStart();
    else if (panelState == PanelState::Out)
        DoneEnd();
}
