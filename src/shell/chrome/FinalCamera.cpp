#include "shell/chrome/FinalCamera.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void FinalCamera::MadeUp() {
    UIPanel::MadeUp();
    menu->GetTransform().Stretch();
    menu->raycastTarget = false;
}

void FinalCamera::SetUp(int order) {
    constexpr int TIMES_HALVED = 3;
    Renderer& renderer = Application::Current().GetRenderer();
    Canvas& taps = *GeneralRoot::Instance()->UITapEffect()->GetGameObject().Get<Canvas>();
    taps.SetEnabled(false); // the mark of the tap that opens the dialog would stay for as long as that
    renderer.Draw();
    taps.SetEnabled(true);
    // Halved a few times, the picture is blurred when it fills the screen again.
    std::shared_ptr<RenderTarget> capture;
    for (int times = 0; times < TIMES_HALVED; times++) {
        const std::shared_ptr<const Texture> whole = capture ? capture->Picture() : renderer.Picture().Picture();
        capture = std::make_shared<RenderTarget>(whole->Width() / 2, whole->Height() / 2);
        renderer.Copy(*whole, *capture, *GeneralRoot::Instance()->GetUIMaterial()->Grayscale());
    }
    covers.push_back({order, capture});
    ShowLast();
}

void FinalCamera::ShowLast() {
    SetCanvasOrder(covers.back().order);
    menu->texture = covers.back().capture->Picture();
}

/// Over another picture it comes and goes at once: what that one covers is hidden.
void FinalCamera::PlayMenuFadein([[maybe_unused]] bool isGrayscale, Callback onFinish) {
    SetDisplay(true);
    StopCoroutine(running);
    running = StartCoroutine(Fade(covers.size() > 1 ? 1 : 0, 1, std::move(onFinish)));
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
        menu->color.a = from + (to - from) * time / DURATION;
        co_yield NextFrame;
    }
    menu->color.a = to;
    onFinish();
}
