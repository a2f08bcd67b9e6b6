#include "scenes/demo/StoryDemoMessageWindowController.hpp"

#include "engine/Application.hpp"

void StoryDemoMessageWindowController::Stop() {
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(GetTransform());
    tweens.StopAll(*canvasGroup);
}

void StoryDemoMessageWindowController::Reset() {
    GetTransform().localScale = {1, 1, 1};
    canvasGroup->alpha = 1;
}

void StoryDemoMessageWindowController::FadeIn(float time) {
    canvasGroup->alpha = 0;
    Tween fade = ChangeTo(*canvasGroup, canvasGroup->alpha, 1, time);
    fade.ease = Ease::OutCubic;
    Application::Current().GetTweens().Start(fade);
}

Routine StoryDemoMessageWindowController::PlayMove(Vector2 from, Vector2 to, float time, Ease ease) {
    GetTransform().anchoredPosition = from;
    FadeIn(time);
    Tween move = MoveTo(GetTransform(), to, time);
    move.ease = ease;
    co_yield Application::Current().GetTweens().Start(move);
}

Routine StoryDemoMessageWindowController::PlayScale(float from, float time, Ease ease) {
    GetTransform().localScale = {from, from, 1};
    FadeIn(time);
    Tween grow = ScaleTo(GetTransform(), {1, 1, 1}, time);
    grow.ease = ease;
    co_yield Application::Current().GetTweens().Start(grow);
}

/// Only what lies on the place, which may still be moving itself.
Routine StoryDemoMessageWindowController::PlayShake(float value, float time) {
    Transform& windows = GetGameObject().Children().front()->GetTransform();
    co_yield Application::Current().GetTweens().Start(Shake(windows, value, time));
}
