#include "shell/chrome/TextAnounce.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "engine/ui/Layout.hpp"
#include "shell/framework/SceneBase.hpp"

#include <cmath>

namespace {

constexpr Seconds PAUSE{0.5f};

}

void TextAnounce::Start() {
    textImage->SetEnabled(false);
    Place(maskRect->Size().x);
}

void TextAnounce::Place(float left) {
    message->padding.left = left;
    Application::Current().GetLayout().Rebuild(message->GetGameObject());
}

void TextAnounce::Play(const std::string& text) {
    if (!text.empty())
        textImage->SetText(text);
    textImage->SetEnabled(true);
    Restart(*this, running, Run());
}

void TextAnounce::Reset() {
    if (!running || !running->KeepWaiting())
        return;
    StopCoroutine(running);
    textImage->SetEnabled(false);
}

Routine TextAnounce::Run() {
    while (true) {
        co_yield SlideIn();
        co_yield PAUSE;
        co_yield ScrollOut();
    }
}

Routine TextAnounce::SlideIn() {
    const float width = maskRect->Size().x;
    for (float rest = fadeinTime; rest > 0; rest -= Clock().DeltaTime()) {
        Place(std::trunc(rest / fadeinTime * width));
        co_yield NextFrame;
    }
    Place(0);
}

Routine TextAnounce::ScrollOut() {
    while (message->padding.left > -textImage->GetTransform().Size().x) {
        Place(message->padding.left - scrollSpeed * Clock().DeltaTime());
        co_yield NextFrame;
    }
}

void UITextAnounce::Start() {
    defalultParent = GetGameObject().Parent();
}

void UITextAnounce::Active(SceneBase& scene) {
    sceneTag = scene.SceneTag();
    GetGameObject().SetParent(scene.GetGameObject());
}

void UITextAnounce::Play(const std::string& text) {
    Restart(*this, running, PlayProc(text));
}

Routine UITextAnounce::PlayProc(std::string text) {
    co_yield PAUSE;
    SetDisplay(true);
    anounce->Play(text);
}

void UITextAnounce::Dispose(const std::string& tag) {
    if (tag != sceneTag)
        return;
    StopCoroutine(running);
    sceneTag.clear();
    if (defalultParent)
        GetGameObject().SetParent(*defalultParent);
    Reset();
    SetDisplay(false);
}
