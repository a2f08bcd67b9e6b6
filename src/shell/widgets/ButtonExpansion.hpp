#pragma once

#include "engine/ui/PointerHandlers.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"
#include "shell/widgets/ImageCast.hpp"

#include <string>

/// How a button shows that it is pressed.
enum class ButtonAnimation { None, Animator, Simple };

enum class SeType { None, Deside, Cancel, Back, Close, Arrow, Tab, DesideL, Check, Tap };

/// The button of all screens. A press ends in a click, in a long press once the finger has rested long enough, or in
/// nothing when the finger leaves the button.
class ButtonExpansion : public Component,
                        public PointerDownHandler,
                        public PointerExitHandler,
                        public PointerEnterHandler,
                        public PointerUpHandler,
                        public PointerClickHandler {
public:
    ButtonAnimation buttonType = ButtonAnimation::Animator;
    SeType seType = SeType::Deside;
    Maybe<Image> image;
    Maybe<AnimationContller> animator;
    Maybe<GameObject> raycastField; // takes the touches
    Event onClick, onLongPress, onClickUp;
    bool isScrollInvalid = false; // a press holds the scroll view around it
    Color defaultColor;           // of the image, when not pressed
    bool isMoveFrontOnPush = false;
    FIELDS(buttonType, seType, image, animator, raycastField, onClick, onLongPress, onClickUp, isScrollInvalid,
           defaultColor, isMoveFrontOnPush)

    CallbackOf<std::string> ButtonAnimationEnd; // with the state that the animation ended in

    void MadeUp();
    void Awake() override { Reinitialize(); }
    void Start() override { Reinitialize(); }
    void OnEnable() override;
    void OnApplicationPause(bool isPaused) override;

    // Usable or not. Without force the look follows once the present animation has ended.
    virtual void Active(bool isForce = true, bool isRayActive = true);
    virtual void Disable(bool isForce = false, bool isRayActive = false);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

    void SetActive() { ShowState("none"); }
    void SetInActive() { ShowState("inactive"); }
    void SetEmpty() { ShowState("empty"); }
    void SetSelect() { ShowState("Select"); }
    void SetLock();
    void ResetAnimation();
    void SetExAnimation(const std::string& command);

    void AddOnClickEvent(Callback onFinish, bool clear = true);
    void RemoveClickEvent() { onClick.RemoveAll(); }
    /// Taps do nothing until somebody listens again.
    virtual void ClearClickEvent();
    void AddOnLongPressEvent(Callback onFinish, bool clear = true);
    void OnForceClick();

    bool IsPress() const { return isPress; }
    bool IsTouchable() const;
    void SetMoveFrontOnPush(bool isMove) { isMoveFrontOnPush = isMove; }
    const Maybe<Image>& GetButtonImage() const { return image; }
    void SetAnimationType(ButtonAnimation type) { buttonType = type; }
    bool isAnimationPlaying() const { return animator && animator->AnimatorIsPlaying(); }
    Routine ButtonFinishWait(Callback onFinish);
    void Reinitialize();

protected:
    bool HasLook() const { return animator && GetGameObject().ActiveInHierarchy(); }
    void ShowState(const std::string& state);
    void PlaySe() const;
    bool IsLongPress() const { return isLongPress; }

private:
    void ShowPressed();
    void ShowReleased();
    void EndPress();
    void Click();
    bool ShowsDecision() const;
    void SetTouchable(bool value);
    void SetScrollEnabled(bool value);
    void PlayAfterAnimation(const std::string& state);
    Routine AfterAnimation(Callback action);
    Routine DecisionProc();
    Routine LongPressProc();

    bool isPress = false, isEnter = false, isExit = false, isLongPress = false;
    bool hasStateDecide = false, isLock = false;
    bool isClickDropped = false;
    bool wasReleasedHidden = false;
    float pressTime = 0;
    Vector3 pointScale, defaultScale{1, 1, 1};
    Color pressColor;
    Ref<ScrollRect> scrollRect;
    RoutineHandle longPressProc, buttonAnimationProc;
};
