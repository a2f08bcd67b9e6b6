#include "shell/widgets/ButtonExpansion.hpp"

#include "assets/sound/SoundPlayer.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/UIParameter.hpp"
#include "shell/widgets/UIMaterial.hpp"

#include <limits>

namespace {

constexpr const char* LOOK = "Button";

/// Its file is written for buttons of full size.
std::shared_ptr<const AnimatorController> LookOfSize(float size) {
    auto look = std::make_shared<AnimatorController>(*Application::Current().GetAnimators().Load(LOOK));
    for (AnimationClip& clip : look->clips)
        for (ClipCurve& curve : clip.curves)
            if (curve.field.starts_with("localScale"))
                AnimationCurve::VisitFields(curve.curve, [size](const char*, std::vector<CurveKey>& keys) {
                    for (CurveKey& key : keys)
                        key = {key.time, key.value * size, key.inTangent * size, key.outTangent * size};
                });
    return look;
}

}

void ButtonExpansion::MadeUp() {
    if (!image)
        image = &GetGameObject().Add<Image>(); // without a picture nothing takes the touch
    if (!raycastField)
        raycastField = &image->GetGameObject();
    defaultColor = image->color;
    if (animator || buttonType != ButtonAnimation::Animator)
        return;
    AnimationContller& made = GetGameObject().Add<AnimationContller>();
    Animator& look = GetGameObject().Add<Animator>();
    look.controllerName = LOOK;
    GetGameObject().Add<CanvasGroup>(); // fades all of it
    made.animator = &look;
    animator = &made;
}

void ButtonExpansion::Reinitialize() {
    constexpr float PRESSED_SIZE = 1.2f;
    if (buttonType == ButtonAnimation::Simple && !isPress) {
        defaultScale = GetTransform().localScale;
        pointScale = defaultScale * PRESSED_SIZE;
        pressColor = {0, 0, 1, 1};
    }
    if (const float size = GetTransform().localScale.x;
        size != 1 && animator && animator->animator && animator->animator->controllerName == LOOK)
        animator->animator->SetController(LookOfSize(size));
    hasStateDecide = animator && animator->HasState("decide");
}

void ButtonExpansion::ShowPressed() {
    if (buttonType == ButtonAnimation::Animator)
        ShowState("in");
    else if (buttonType == ButtonAnimation::Simple) {
        GetTransform().localScale = pointScale;
        if (image)
            image->color = pressColor;
    }
    SetScrollEnabled(false);
}

void ButtonExpansion::ShowReleased() {
    wasReleasedHidden = animator && !HasLook();
    if (buttonType == ButtonAnimation::Animator)
        ShowState(isLock ? "lock" : "out");
    else if (buttonType == ButtonAnimation::Simple) {
        GetTransform().localScale = defaultScale;
        if (image)
            image->color = defaultColor;
    }
    SetScrollEnabled(true);
}

void ButtonExpansion::SetScrollEnabled(bool value) {
    if (!isScrollInvalid)
        return;
    if (!scrollRect)
        scrollRect = GetGameObject().GetInParent<ScrollRect>();
    if (scrollRect)
        scrollRect->SetEnabled(value);
}

void ButtonExpansion::OnPointerDown(const PointerEvent&) {
    if (!isPress) {
        isPress = isEnter = true;
        isLongPress = isExit = false;
        pressTime = 0;
        ShowPressed();
        Restart(*this, longPressProc, LongPressProc());
    }
    if (isMoveFrontOnPush)
        GetGameObject().SetSiblingIndex(std::numeric_limits<std::size_t>::max());
}

void ButtonExpansion::OnPointerExit(const PointerEvent&) {
    if (!isPress)
        return;
    isPress = isEnter = false;
    isExit = true;
    pressTime = 0;
    if (!isLongPress)
        ShowReleased();
}

void ButtonExpansion::OnPointerEnter(const PointerEvent&) {
    if (!isPress)
        return;
    isEnter = true;
    ShowPressed();
}

void ButtonExpansion::OnPointerUp(const PointerEvent&) {
    EndPress();
}

/// It was switched off under a finger: the pose of the press has stayed.
void ButtonExpansion::OnEnable() {
    if (std::exchange(wasReleasedHidden, false))
        ShowState("none");
}

/// The finger may have left the screen while the app was away.
void ButtonExpansion::OnApplicationPause(bool isPaused) {
    if (!isPaused && isPress)
        EndPress();
}

void ButtonExpansion::EndPress() {
    onClickUp();
    if (!isPress)
        return;
    isPress = isEnter = false;
    pressTime = 0;
    ShowReleased();
}

void ButtonExpansion::OnPointerClick(const PointerEvent&) {
    if (isLongPress || isExit || isClickDropped)
        return;
    Click();
    if (!ShowsDecision())
        return;
    ShowState("decide");
    if (!IsActiveAndEnabled())
        return;
    Restart(*this, buttonAnimationProc, DecisionProc());
}

/// No further taps until the decision has been seen, or something else takes its place.
Routine ButtonExpansion::DecisionProc() {
    SetEnabled(false);
    const Finally usableAgain([self = Ref<ButtonExpansion>(this)] {
        if (self)
            self->SetEnabled(true);
    });
    co_yield AfterAnimation({});
}

void ButtonExpansion::OnForceClick() {
    if (isClickDropped)
        return;
    Click();
    if (ShowsDecision())
        ShowState("decide");
}

void ButtonExpansion::Click() {
    PlaySe();
    onClick();
}

bool ButtonExpansion::ShowsDecision() const {
    return buttonType == ButtonAnimation::Animator && hasStateDecide && !isLock;
}

Routine ButtonExpansion::LongPressProc() {
    const float longPressTime = GeneralRoot::Instance()->GetUIParameter()->LongPressTime;
    while (isPress) {
        const bool isWaitedFor = !onLongPress.wired.empty() || onLongPress.ListenerCount() > 0;
        if (isWaitedFor && isEnter) {
            if (pressTime > longPressTime) {
                ShowReleased();
                isLongPress = true;
                onLongPress();
                co_return;
            }
            pressTime += Clock().DeltaTime();
        }
        co_yield NextFrame;
    }
}

void ButtonExpansion::PlaySe() const {
    constexpr int NORMAL = 12, FINAL = 13, CANCEL = 14; // cues of the system sheet
    const bool isCancel = seType == SeType::Cancel || seType == SeType::Back || seType == SeType::Close;
    const int cue = seType == SeType::DesideL ? FINAL : isCancel ? CANCEL : NORMAL;
    const Ref<GeneralRoot> general = GeneralRoot::Instance();
    if (seType == SeType::None || !general)
        return;
    SoundPlayer& player = *general->SysSoundPlayer();
    player.PlaySound(player.SysCueSheetName, cue, false, SoundPlayer::NO_CUSTOM_ID, true);
}

bool ButtonExpansion::IsTouchable() const {
    if (!raycastField)
        return true;
    const ImageCast* const cast = raycastField->Get<ImageCast>();
    const Image* const field = raycastField->Get<Image>();
    return raycastField->Active() && (cast ? cast->Enabled() : !field || field->raycastTarget);
}

void ButtonExpansion::SetTouchable(bool value) {
    if (!raycastField)
        return;
    if (ImageCast* const cast = raycastField->Get<ImageCast>())
        cast->SetEnabled(value);
    else if (Image* const field = raycastField->Get<Image>())
        field->raycastTarget = value;
    else
        raycastField->SetActive(value);
}

void ButtonExpansion::Active(bool isForce, bool isRayActive) {
    if (image)
        image->material = nullptr; // a screen may have greyed it out
    SetTouchable(isRayActive);
    if (!HasLook())
        return;
    StopCoroutine(buttonAnimationProc);
    if (isForce)
        ShowState("none");
    else
        PlayAfterAnimation("none");
}

void ButtonExpansion::Disable(bool isForce, bool isRayActive) {
    SetTouchable(isRayActive);
    if (!HasLook())
        return;
    const bool wasWaiting = buttonAnimationProc && buttonAnimationProc->KeepWaiting();
    StopCoroutine(buttonAnimationProc);
    if (isForce || wasWaiting)
        ShowState("inactive");
    if (!isForce)
        PlayAfterAnimation("inactive");
}

/// What can't be used is grey and pale, on any ground.
void ButtonExpansion::ShowState(const std::string& state) {
    if (!HasLook())
        return;
    animator->Play(state);
    const Ref<GeneralRoot> general = GeneralRoot::Instance();
    if (!image || !general || isLock)
        return;
    const std::shared_ptr<const Material>& grey = general->GetUIMaterial()->Grayscale();
    if (state == "inactive")
        image->material = grey;
    else if (image->material == grey)
        image->material = nullptr;
}

void ButtonExpansion::SetLock() {
    StopAllCoroutines();
    isLock = true;
    ShowState("lock");
    const std::shared_ptr<const Material> grey = GeneralRoot::Instance()->GetUIMaterial()->Grayscale();
    for (Image* const picture : GetGameObject().GetInChildren<Image>(true))
        picture->material = grey;
}

void ButtonExpansion::ResetAnimation() {
    if (std::exchange(isLock, false))
        for (Image* const picture : GetGameObject().GetInChildren<Image>(true))
            picture->material = nullptr;
    StopAllCoroutines();
    if (HasLook() && animator->HasState("none"))
        animator->Play("none");
}

void ButtonExpansion::SetExAnimation(const std::string& command) {
    if (!HasLook())
        return;
    StopCoroutine(buttonAnimationProc);
    PlayAfterAnimation(command);
}

void ButtonExpansion::PlayAfterAnimation(const std::string& state) {
    buttonAnimationProc = StartCoroutine(AfterAnimation(Bound(this, [this, state] { ShowState(state); })));
}

Routine ButtonExpansion::AfterAnimation(Callback action) {
    if (animator) {
        co_yield NextFrame;
        while (animator && animator->AnimatorIsPlaying())
            co_yield NextFrame;
    }
    action();
    if (animator)
        ButtonAnimationEnd(animator->NowState());
}

void ButtonExpansion::AddOnClickEvent(Callback onFinish, bool clear) {
    if (clear)
        onClick.RemoveAll();
    isClickDropped = false;
    onClick.Add(std::move(onFinish));
}

void ButtonExpansion::ClearClickEvent() {
    onClick = {};
    isClickDropped = true;
}

void ButtonExpansion::AddOnLongPressEvent(Callback onFinish, bool clear) {
    if (clear)
        onLongPress.RemoveAll();
    onLongPress.Add(std::move(onFinish));
}

Routine ButtonExpansion::ButtonFinishWait(Callback onFinish) {
    while (animator && !animator->Enable())
        co_yield NextFrame;
    onFinish();
}
