/*
 * Turns touches into a press, a spring back and at last the button's work. A release marks the
 * work as due and starts the animation, and whatever comes first, its end or the next press, does
 * the work once. A pause stops the animator and blocks new presses.
 */
#include "hud/HudButton.hpp"

#include "battle/BattleManager.hpp"

void HudButton::MadeUp() {
    // Adds only what the file didn't bring along. Awake uses the button without a test, so this
    // has to run before it.
    if (!button)
        button = &GetGameObject().Add<BattleButtonExpansion>();
    if (!animator)
        animator = &AddStates(GetGameObject(), "HudButton");
}

void HudButton::Awake() {
    button->onPress.Add(Bound(this, [this] { OnPress(); }));
    button->onClick.Add(Bound(this, [this] { OnRelease(); }));
    button->onLeave.Add(Bound(this, [this] { Rise(); }));
}

void HudButton::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Pause, EventPriority::Middle);
}

void HudButton::OnReceiveEvent(const EventParam& param) {
    if (param.type != EventParam::Pause)
        return;
    isPaused = param.afterPauseFlag & PauseHud;
    animator->SetSpeed(isPaused ? 0 : 1);
}

void HudButton::Rise() {
    // Clearing the flag here keeps a second leave, or one after a release, from playing the
    // animation again.
    if (std::exchange(isDown, false))
        animator->Play("B_Hud_Button_Leave", true);
}

void HudButton::OnPress() {
    if (isPaused)
        return;
    StopAllCoroutines();
    // The line above has stopped SpringBack, which would have done the work. Without this call a
    // quick second tap would swallow the first.
    ActIfDue();
    // Asked after the work is done, since that may change whether the button can be pressed.
    isDown = CanPress();
    if (isDown)
        animator->Play("B_Hud_Button_Press", true);
    if (BattleManager::IsExist())
        BattleManager::Instance()->BroadcastEvent({EventParam::PushButton});
}

void HudButton::OnRelease() {
    if (!CanPress())
        return Rise();
    isDown = false;
    isDue = true;
    OnChosen();
    StartCoroutine(SpringBack());
}

Routine HudButton::SpringBack() {
    animator->Play("B_Hud_Button_Click", true);
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
    ActIfDue();
}

void HudButton::ActIfDue() {
    // The mark is cleared before Act runs, so a call from within it can't do the work twice.
    if (std::exchange(isDue, false))
        Act();
}
