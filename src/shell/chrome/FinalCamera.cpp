#include "shell/chrome/FinalCamera.hpp"

#include "shell/chrome/GeneralRoot.hpp"

void FinalCamera::MadeUp() {
    UIPanel::MadeUp();
    menu->GetTransform().Stretch();
    menu->raycastTarget = false;
}

void FinalCamera::SetUp(int order) {
    SetCanvasOrder(order);
    Renderer& renderer = Application::Current().GetRenderer();
    Canvas& taps = *GeneralRoot::Instance()->UITapEffect()->GetGameObject().Get<Canvas>();
    taps.SetEnabled(false); // the mark of the tap that opens the dialog would stay for as long as that
    renderer.Draw();
    taps.SetEnabled(true);
    capture = std::make_shared<RenderTarget>(renderer.Picture().Width(), renderer.Picture().Height());
    renderer.Copy(*renderer.Picture().Picture(), *capture, *GeneralRoot::Instance()->GetUIMaterial()->Grayscale());
    menu->texture = capture->Picture();
}

void FinalCamera::PlayMenuFadein([[maybe_unused]] bool isGrayscale, Callback onFinish) {
    SetDisplay(true);
    StopCoroutine(running);
    running = StartCoroutine(Fade(0, 1, std::move(onFinish)));
}

void FinalCamera::PlayMenuFadeOut([[maybe_unused]] bool isGrayscale, Callback onFinish) {
    StopCoroutine(running);
    const Callback onEnd = Bound(this, [this, onFinish] {
        SetDisplay(false);
        onFinish();
    });
    running = StartCoroutine(Fade(1, 0, onEnd));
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
