/*
 * Moves one group of the interface in or out and keeps track of where it is. Play sets the state
 * and starts the animation, WaitForEnd watches it frame by frame, and End notes the arrival and
 * calls back.
 */
#include "hud/HudControlTop.hpp"

#include "engine/core/Log.hpp"

void HudControlTop::MadeUp() {
    GameObject& object = GetGameObject();
    if (!canvasGroup)
        canvasGroup = &object.Add<CanvasGroup>();
    if (!animationController)
        animationController = &AddStates(object, "HudView");
}

void HudControlTop::Play(PlayType play, const std::string& stateName, Callback onFinish) {
    const bool isIn = play == PlayType::In;
    // Only a group that has arrived ignores the call. One still on its way starts again, even in
    // the same direction, and the earlier callback is dropped together with its routine.
    if (state == (isIn ? State::Played_In : State::Played_Out))
        return;
    StopAllCoroutines();
    state = isIn ? State::Playing_In : State::Playing_Out;
    canvasGroup->blocksRaycasts = isIn; // what can be seen can be touched
    // Here the callback runs before Play returns, so a caller must be ready for that.
    if (!GetGameObject().ActiveInHierarchy())
        return End(play, onFinish); // nothing moves there
    // Only reported: the group goes on as usual, so that its state still changes.
    if (!animationController->HasState(stateName))
        Log("hud", GetGameObject().Name() + " has no state " + stateName);
    animationController->Clear();
    animationController->Play(stateName);
    StartCoroutine(WaitForEnd(play, std::move(onFinish)));
}

Routine HudControlTop::WaitForEnd(PlayType play, Callback onFinish) {
    while (animationController->AnimatorIsPlaying())
        co_yield NextFrame;
    End(play, onFinish);
}

void HudControlTop::End(PlayType play, const Callback& onFinish) {
    // Set before the callback, which may ask for the state or send the group back.
    state = play == PlayType::In ? State::Played_In : State::Played_Out;
    if (onFinish)
        onFinish();
}
