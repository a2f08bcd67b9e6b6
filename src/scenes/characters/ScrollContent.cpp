#include "scenes/characters/ScrollContent.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/ui/Layout.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"

namespace {

constexpr float DURATION = 0.2f;

/// From 0 to 1, slower towards the end.
float Eased(float part) {
    return (2 - part) * part;
}

}

void ScrollContent::Initialize() {
    defaultHeight = infoImageObject->GetTransform().Size().y;
    bottomOffset = layoutGroup->padding.bottom;
    infoImageObject->SetActive(false);
    isOpen = false;
}

void ScrollContent::Setting(const std::string& mainText, const std::string& infoText) {
    infoImageObject->SetActive(true);
    mainTextObject->SetText(mainText);
    infTextObject->SetText(infoText);
}

void ScrollContent::onClick() {
    GeneralRoot::Instance()->PlaySe(SystemSound::PanelSlides);
    StartCoroutine(isOpen ? Close() : Open());
}

void ScrollContent::MakeRoom(float part) {
    layoutGroup->padding.bottom = bottomOffset + part * defaultHeight;
}

/// Only empty room grows; what it is for comes at the end.
Routine ScrollContent::Open() {
    const InputHold hold;
    isOpen = true;
    for (float left = DURATION; left > 0; left -= Clock().DeltaTime()) {
        MakeRoom(Eased(1 - left / DURATION));
        co_yield NextFrame;
    }
    infoImageObject->SetActive(true);
    MakeRoom(0);
    Layout::Rebuild(layoutGroup->GetGameObject());
    defaultHeight = infoImageObject->GetTransform().Size().y;
}

Routine ScrollContent::Close() {
    const InputHold hold;
    infoImageObject->SetActive(false);
    isOpen = false;
    for (float left = DURATION; left > 0; left -= Clock().DeltaTime()) {
        MakeRoom(1 - Eased(1 - left / DURATION));
        co_yield NextFrame;
    }
    MakeRoom(0);
}
