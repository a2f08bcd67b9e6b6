#include "shell/dialogs/CommonDialog.hpp"

#include "shell/framework/SceneRoot.hpp"

CommonDialog& CommonDialog::OnTop() {
    return dynamic_cast<CommonDialog&>(*SceneRoot::Instance()->PiledScene());
}

void CommonDialog::SetupNotice(const std::string& message, Callback onOk) {
    isNotice = true;
    dialogText->text = message;
    centerButtonText->text = "OK";
    centerButtonCallback = std::move(onOk);
}

void CommonDialog::SetupYesNo(const std::string& message, Callback onYes, Callback onNo) {
    isNotice = false;
    dialogText->text = message;
    leftButtonText->text = "No";
    leftButtonCallback = std::move(onNo);
    rightButtonText->text = "Yes";
    rightButtonCallback = std::move(onYes);
}

void CommonDialog::BeforeLoad(Callback loadEvent) {
    buttonLeft->GetGameObject().SetActive(!isNotice);
    buttonCenter->GetGameObject().SetActive(isNotice);
    buttonRight->GetGameObject().SetActive(!isNotice);
    DialogBase::BeforeLoad(std::move(loadEvent));
}

/// The back key answers "No", or "OK" where there is nothing else.
void CommonDialog::SceneCloseAction([[maybe_unused]] Callback customAction) {
    if (!MayClose())
        return;
    if (isNotice)
        OnCenterButtonPressed();
    else
        OnLeftButtonPressed();
    SceneRoot::Instance()->CloseScene(this);
}

void CommonDialog::Dispose() {
    isNotice = true;
    leftButtonCallback = {};
    centerButtonCallback = {};
    rightButtonCallback = {};
    DialogBase::Dispose();
}
