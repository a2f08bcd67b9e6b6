#include "shell/chrome/UIMenuMask.hpp"

#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "shell/chrome/CanvasOrder.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

namespace {

/// What an object lacks is added, and stays: without an order or a bar it does nothing.
template <class T>
T& Part(GameObject& object) {
    T* const part = object.Get<T>();
    return part ? *part : object.Add<T>();
}

}

void UIMenuMask::Show(bool isFade) {
    constexpr float DARKNESS = 0.72f, TIME = 0.2f;
    const int order = SceneRoot::Instance()->TopOrder() + CanvasOrder::INPUT_BLOCKER;
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(*fadeObj);
    if (!isFade || !IsShow()) // else it goes on from what is dark already
        fadeObj->color.a = 0;
    if (isFade)
        tweens.Start(ChangeTo(*fadeObj, fadeObj->color.a, DARKNESS, TIME));
    SetDisplay(true);
    SetCanvasOrder(order);
    front->order = order + 1;
    arrowObj->SetActive(false);
    HideNavi();
}

void UIMenuMask::Hide() {
    EndMask();
    HideNavi();
    SetDisplay(false);
}

void UIMenuMask::Setting(const Transform& target, const Transform* offset) {
    EndMask();
    targetObj = &target.GetGameObject();
    const Transform& place = offset ? *offset : target;
    arrowObj->GetTransform().SetPosition(
        place.LocalToWorld().Point({place.LocalRect().Center().x, place.LocalRect().Max().y, 0}));
}

void UIMenuMask::UpdateMask(bool isArrowEnable) {
    Part<Canvas>(*targetObj).order = front->order;
    Part<CanvasGroup>(*targetObj).blocksRaycasts = isArrowEnable;
    arrowObj->SetActive(isArrowEnable);
}

void UIMenuMask::OpenHole(const Hole& hole, bool isArrowEnable, Callback onTap) {
    const Transform& target = targetObj->GetTransform();
    Transform& place = holeObj->GetTransform();
    place.SetPosition(target.LocalToWorld().Point(target.LocalRect().Center()));
    place.anchoredPosition += hole.offset;
    place.sizeDelta = hole.size;
    place.localRotation = Quaternion::Euler({0, 0, hole.degrees});
    holeObj->SetActive(true);
    fadeObj->SetEnabled(false);
    holeButton->AddOnClickEvent(std::move(onTap));
    arrowObj->GetTransform().SetPosition(place.LocalToWorld().Point({0, hole.size.y / 2, 0}));
    arrowObj->SetActive(isArrowEnable);
}

void UIMenuMask::EndMask() {
    holeObj->SetActive(false);
    fadeObj->SetEnabled(true);
    if (targetObj) {
        Part<Canvas>(*targetObj).order = 0;
        Part<CanvasGroup>(*targetObj).blocksRaycasts = true;
    }
    targetObj = {};
    arrowObj->SetActive(false);
}

bool UIMenuMask::PointsInto(const GameObject& screen) const {
    return IsShow() && arrowObj->Active() && targetObj && targetObj->IsBelow(screen);
}

/// A control that has gone would leave the player with nothing.
void UIMenuMask::Update() {
    if (IsShow() && arrowObj->Active() && !targetObj)
        Hide();
}

void UIMenuMask::ShowNavi(PositionType position, std::int32_t textNumber) {
    constexpr float OFFSET = 400;
    navi->GetTransform().anchoredPosition = {0, OFFSET * float(int(PositionType::Center) - int(position)), 0};
    navi->alpha = 1;
    tapObj->SetActive(false);
    messageText->SetText(NumberedText("TRL_{0:D4}", textNumber));
}

Routine UIMenuMask::TapWaitProc() {
    constexpr Seconds TAP_WAIT{0.8f};
    tapObj->SetActive(false);
    co_yield TAP_WAIT;
    tapObj->SetActive(true);
    co_yield Utility::WaitForTap({});
    tapObj->SetActive(false);
}
