#include "shell/chrome/UIFade.hpp"

void UIFade::MadeUp() {
    UIFlash::MadeUp();
    panel->GetTransform().Stretch();
}

void UIFade::Start() {
    UIFlash::Start();
    panel->GetGameObject().SetActive(false);
}

void UIFade::SetFadeParam(Color color, float time) {
    targetColor = color;
    targetTime = time;
}

void UIFade::PlayFadeIn() {
    StopAllCoroutines(); // the newest request wins
    SetDisplay(true);
    SetPanelState(PanelState::In);
    StartCoroutine(FadeInProc());
}

Routine UIFade::FadeInProc() {
    const bool isCoveredAlready = image->color.a == 1 || IsCovering();
    if (!isCoveredAlready)
        co_yield PlayFlashIn(targetColor, targetTime);
    ReadyToFadeout();
    SetPanelState(PanelState::Wait);
}

void UIFade::ReadyToFadeout() {
    SetDisplay(true);
    panel->color = targetColor;
    panel->GetGameObject().SetActive(true);
}

void UIFade::PlayFadeOut() {
    StopAllCoroutines();
    panel->GetGameObject().SetActive(false);
    SetPanelState(PanelState::Out);
    StartCoroutine(FadeOutProc());
}

Routine UIFade::FadeOutProc() {
    co_yield PlayFlashOut(targetColor, targetTime);
    SetPanelState(PanelState::Wait);
}

void UIFade::ForceHide() {
    StopAllCoroutines();
    panel->GetGameObject().SetActive(false);
    image->color.a = 0;
    DoneEnd();
}
