#include "shell/dialogs/CommonDialog.hpp"

#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/framework/OpenScenes.hpp"

void CommonDialog::SetupNotice(const std::string& title, const std::string& message, Callback callback) {
    SettingDirect(title, message);
    SetupCenterButton(std::move(callback));
}

void CommonDialog::SetupYesNo(const std::string& message, Callback yesCallback, Callback noCallback) {
    SetupYesNo("", message, std::move(yesCallback), std::move(noCallback));
}

void CommonDialog::SetupYesNo(const std::string& title, const std::string& message, Callback yesCallback,
                              Callback noCallback) {
    SettingDirect(title, message);
    SetupLeftButton(std::move(noCallback));
    SetupRightButton(std::move(yesCallback));
}

void CommonDialog::SetupLeftButton(const std::string& buttonText, Callback callback) {
    leftButtonText->SetText(buttonText);
    left = {true, std::move(callback)};
}

void CommonDialog::SetupCenterButton(const std::string& buttonText, Callback callback) {
    centerButtonText->SetText(buttonText);
    center = {true, std::move(callback)};
}

void CommonDialog::SetupRightButton(const std::string& buttonText, Callback callback) {
    rightButtonText->SetText(buttonText);
    right = {true, std::move(callback)};
}

void CommonDialog::SetupLeftButton(Callback callback) {
    SetupLeftButton("", std::move(callback));
    leftButtonText->UpdateLocalize(kNoLocalizeId);
}

void CommonDialog::SetupCenterButton(Callback callback) {
    SetupCenterButton("", std::move(callback));
    centerButtonText->UpdateLocalize(kOkLocalizeId);
}

void CommonDialog::SetupRightButton(Callback callback) {
    SetupRightButton("", std::move(callback));
    rightButtonText->UpdateLocalize(kYesLocalizeId);
}

void CommonDialog::SetSystemText() {
    for (TextExpansion* text : GetGameObject().GetInChildren<TextExpansion>(true)) {
        if (TextExpansionOption* const option = text->GetGameObject().Get<TextExpansionOption>())
            option->UpdateFontType(FontType::System);
        text->UpdateFont();
    }
}

void CommonDialog::Initialize() {
    buttonLeft->GetGameObject().SetActive(left.isSetup);
    buttonCenter->GetGameObject().SetActive(center.isSetup);
    buttonRight->GetGameObject().SetActive(right.isSetup);
    constexpr float SMALL = 300; // units that the text is high at most
    if (dialogText)
        PlaySize(dialogText->GetTransform().Size().y > SMALL);
}

void CommonDialog::BeforeLoad(Callback loadEvent) {
    Initialize();
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void CommonDialog::DoneStart() {
    if (noneBackKey)
        GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    if (isWarning && wariningObj)
        wariningObj->SetActive(true);
    DialogBase::DoneStart();
}

void CommonDialog::FadeoutStart() {
    if (IsTutorial())
        GeneralRoot::Instance()->UiTutorial()->Hide();
    DialogBase::FadeoutStart();
}

void CommonDialog::Choose(const Choice& choice) {
    if (!choice.isSetup)
        return;
    chosen = &choice;
    onButtonFinish = choice.callback; // also in place of what an earlier use has left
}

/// The back key answers "No", or "OK" where there is nothing else.
void CommonDialog::SceneCloseAction([[maybe_unused]] Callback customAction) {
    if (!MayBeClosed())
        return;
    Choose(center);
    Choose(left);
    CloseScene(this);
}

Routine CommonDialog::TutorialProc() {
    UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    mask.Show();
    mask.Setting(buttonRight->GetTransform());
    mask.UpdateMask(true);
    co_return;
}

void CommonDialog::Dispose() {
    if (std::exchange(noneBackKey, false))
        GeneralRoot::Instance()->GetAndroidBackButton()->RemoveDialogCloseAction();
    left = center = right = {};
    chosen = nullptr;
    isWarning = false;
    if (dialogText)
        dialogText->richText = true;
    if (wariningObj)
        wariningObj->SetActive(false);
    DialogBase::Dispose();
}

void CommonErrorDialog::FadeinStart() {
    dialogFade->SetCanvasOrder(CanvasOrder() - 1);
    dialogFade->PlayFadeIn();
}

void CommonErrorDialog::FadeoutStart() {
    dialogFade->PlayFadeOut();
}

/// Here the right button wins over the one in the middle.
void CommonErrorDialog::SceneCloseAction([[maybe_unused]] Callback customAction) {
    if (!MayBeClosed())
        return;
    Choose(center);
    Choose(right);
    CloseScene(this);
}
