#include "shell/chrome/FinalCamera.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "engine/drawing/Blur.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/filters/Filters.hpp"

#include <algorithm>

void FinalCamera::MadeUp() {
    UIPanel::MadeUp();
    menu->GetTransform().Stretch();
    menu->raycastTarget = false;
}

void FinalCamera::SetUp(int order) {
    const auto cover = std::make_shared<Cover>(order);
    covers.push_back(cover);
    // With the picture of this frame, since one more would make it twice as long.
    Application::Current().GetRenderer().TakeBelow(order, [cover](const Texture& picture) {
        constexpr int TIMES = 2;
        constexpr float GRAY_RATE = 0.6f;
        cover->capture = Blur(Application::Current().GetRenderer(), picture, TIMES, cover->isGray ? GRAY_RATE : 0);
    });
}

/// Not before the frame after it was drawn: until then the picture may still need the one that it replaces.
void FinalCamera::ShowLast() {
    if (covers.empty() || !covers.back()->capture)
        return;
    SetCanvasOrder(covers.back()->order);
    menu->texture = covers.back()->capture->Picture();
}

/// Over another picture it comes and goes at once: what that one covers is hidden.
void FinalCamera::PlayMenuFadein(bool isGrayscale, Callback onFinish) {
    if (!covers.empty())
        covers.back()->isGray = isGrayscale;
    SetDisplay(true);
    Restart(*this, running, Fade(covers.size() > 1 ? 1 : 0, 1, std::move(onFinish)));
}

void FinalCamera::PlayMenuFadeOut([[maybe_unused]] bool isGrayscale, Callback onFinish) {
    StopCoroutine(running);
    if (!covers.empty())
        covers.pop_back();
    if (!covers.empty()) {
        ShowLast();
        menu->color.a = 1;
        return onFinish();
    }
    const Callback onEnd = Bound(this, [this, onFinish] {
        SetDisplay(false);
        onFinish();
    });
    running = StartCoroutine(Fade(1, 0, onEnd));
}

void FinalCamera::ForceHide() {
    covers.clear();
    StopCoroutine(running);
    SetDisplay(false);
}

Routine FinalCamera::Fade(float from, float to, Callback onFinish) {
    constexpr float DURATION = 0.3f;
    for (float time = 0; time < DURATION; time += Clock().DeltaTime()) {
        ShowLast();
        menu->color.a = from + (to - from) * time / DURATION;
        co_yield NextFrame;
    }
    ShowLast(); // one long frame may have been all
    menu->color.a = to;
    onFinish();
}

void FinalCamera::SetUp(Camera& newMotionCamera) {
    StopCoroutine(pausing);
    pauses = 0;
    motionCamera = &newMotionCamera;
    if (!newMotionCamera.GetGameObject().Get<FinalGauss>())
        newMotionCamera.GetGameObject().Add<FinalGauss>().SetEnabled(false);
}

void FinalCamera::Pause(bool isPaused, Callback onFinish) {
    Pause(isPaused, {.isGray = false, .isBlurred = true, .isBlurSlow = true}, std::move(onFinish));
}

void FinalCamera::PlayFadein(Callback onFinish, bool isGrayScale, bool isBlur) {
    Pause(true, {.isGray = isGrayScale, .isBlurred = isBlur, .isBlurSlow = false}, std::move(onFinish));
}

void FinalCamera::PlayFadeOut(Callback onFinish, bool isGrayScale) {
    Pause(false, {.isGray = isGrayScale, .isBlurred = false, .isBlurSlow = false}, std::move(onFinish));
}

void FinalCamera::Pause(bool isPaused, Hold hold, Callback onFinish) {
    const int before = std::exchange(pauses, std::max(pauses + (isPaused ? 1 : -1), 0));
    if (!motionCamera || (before > 0) == (pauses > 0)) // another pause holds it
        return onFinish();
    Restart(*this, pausing, isPaused ? PauseIn(hold, std::move(onFinish)) : PauseOut(hold, std::move(onFinish)));
}

Routine FinalCamera::PauseIn(Hold hold, Callback onFinish) {
    co_yield BlurBattle(hold, 0, 1);
    Renderer& renderer = Application::Current().GetRenderer();
    if (!renderer.drawsEveryFrame)
        renderer.Draw(); // what is held would else be old
    if (motionCamera)
        motionCamera->SetEnabled(false);
    onFinish();
}

Routine FinalCamera::PauseOut(Hold hold, Callback onFinish) {
    if (motionCamera)
        motionCamera->SetEnabled(true);
    co_yield BlurBattle(hold, 1, 0);
    if (motionCamera)
        motionCamera->GetGameObject().Get<FinalGauss>()->SetEnabled(false);
    onFinish();
}

/// From one part of its strength to another.
Routine FinalCamera::BlurBattle(Hold hold, float from, float to) {
    constexpr float SLOW = 0.2f, QUICK = 0.01f, GRAY_RATE = 0.7f;
    constexpr int STRONGEST = 4;
    const float duration = hold.isGray || hold.isBlurSlow ? SLOW : QUICK;
    for (float time = 0; motionCamera; time += Clock().DeltaTime()) {
        const float part = from + (to - from) * std::min(time / duration, 1.0f);
        auto& blur = *motionCamera->GetGameObject().Get<FinalGauss>();
        blur.iterations = hold.isBlurred ? int((hold.isBlurSlow ? part : to) * STRONGEST) : 0;
        blur.grayRate = hold.isGray ? part * GRAY_RATE : 0;
        blur.SetEnabled(true);
        co_yield NextFrame;
        if (time >= duration)
            co_return;
    }
}
