#include "shell/chrome/UISceneTitle.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/OpenScenes.hpp"

void UISceneTitle::MadeUp() {
    UIPanel::MadeUp();
    baseImage->raycastTarget = titleText->raycastTarget = false;
    group->GetTransform().Stretch();
    for (Graphic* const part : std::initializer_list<Graphic*>{baseImage.Get(), titleText.Get()})
        part->GetGameObject().SetParent(group->GetGameObject());
}

void UISceneTitle::Awake() {
    basePosition = panelObject->GetTransform().anchoredPosition;
}

void UISceneTitle::SetText(const std::string& text) {
    currentSceneTag = CurrentSceneTag();
    titleText->SetText(text);
}

void UISceneTitle::SetLocalizeId(const std::string& id, const std::string& ownerTag) {
    currentSceneTag = ownerTag;
    titleText->SetText(Localized(id));
}

void UISceneTitle::SetDispOffset(Vector2 offset) {
    panelObject->GetTransform().anchoredPosition = basePosition + Vector3(offset);
}

void UISceneTitle::Ready([[maybe_unused]] bool isForce) {
    SetDisplay(true);
    ShowParts(false);
}

void UISceneTitle::Play() {
    if (titleText->text.empty())
        return Log("UISceneTitle", "Title-text is empty!");
    SetDisplay(true);
    ShowParts(true);
    if (animationContller)
        animationContller->Play("in");
}

void UISceneTitle::ShowParts(bool isShown) {
    titleText->SetEnabled(isShown);
    baseImage->SetEnabled(isShown);
}

/// A newer scene may have put its own title there.
void UISceneTitle::Dispose(const std::string& disposedTag) {
    if (disposedTag != currentSceneTag)
        return;
    currentSceneTag.clear();
    ShowParts(false);
}
