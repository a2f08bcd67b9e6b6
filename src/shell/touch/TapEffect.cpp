#include "shell/touch/TapEffect.hpp"

#include "engine/Application.hpp"
#include "shell/util/Utility.hpp"

void TapEffect::MadeUp() {
    constexpr int OVER_ALL_ELSE = 3'000'000;
    if (!GetGameObject().Get<Canvas>())
        GetGameObject().Add<Canvas>().order = OVER_ALL_ELSE;
    parent->GetTransform().Stretch();
    effect->SetParent(*parent);
    Image& mark = effect->Add<Image>();
    mark.sprite = "ring";
    mark.raycastTarget = false;
    effect->Add<Animator>().controllerName = "TapEffect";
}

void TapEffect::SetDisplay(bool value) {
    parent->SetActive(value);
    isDisplay = value;
    if (!value)
        effect->SetActive(false);
}

void TapEffect::Update() {
    if (!isDisplay || !isView || !Utility::IsTouch())
        return;
    StopAllCoroutines();
    StartCoroutine(Play(Utility::GetTouchPosition()));
}

Routine TapEffect::Play(Vector3 position) {
    constexpr Seconds SHOWN{0.5f};
    effect->GetTransform().SetPosition(position);
    effect->SetActive(false);
    effect->SetActive(true); // from its start
    effect->Get<Animator>()->Play("play");
    co_yield SHOWN;
    effect->SetActive(false);
}

void CursorAnimationController::SetActive(bool value) {
    CursorImage->SetEnabled(value);
    animator->SetEnabled(value);
}

void CursorAnimationController::Setting([[maybe_unused]] const std::string& state) {
    if (GetGameObject().ActiveInHierarchy())
        animator->Play(GetGameObject().Name());
}
