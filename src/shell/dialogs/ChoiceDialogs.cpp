#include "shell/dialogs/ChoiceDialogs.hpp"

#include "data/TimeFunction.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

void SubSelectDialog::SetupButtonText(const std::string& first, const std::string& second) {
    button1Text->UpdateLocalize(first);
    button2Text->UpdateLocalize(second);
}

void NoticeMessageDialog::Setting(const Zephyk::Api::GetPersonalMessageResponse& message) {
    mustCheck = message.mustCheckFlag == 1;
    dialogDateText->SetText(TimeFunction::GetString(message.receiveDate));
    dialogText->SetText(message.messageText.Text());
}

void NoticeMessageDialog::BeforeLoad(Callback loadEvent) {
    isCheck = false;
    checkRoot->SetActive(mustCheck);
    ShowCheck();
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void NoticeMessageDialog::OnCheck() {
    isCheck = !isCheck;
    ShowCheck();
}

void NoticeMessageDialog::ShowCheck() {
    checkImage->SetActive(isCheck);
    if (isCheck || !mustCheck)
        buttons.front()->Active();
    else
        buttons.front()->Disable(true);
}

void NoticeMessageDialog::SceneCloseAction(Callback customAction) {
    if (mustCheck && !isCheck)
        GeneralRoot::Instance()->GetUIBackButton()->ShowNonBackText();
    else
        DialogBase::SceneCloseAction(std::move(customAction));
}

void ItemConfirmationDialog::Setup(const std::string& title, const std::string& message, const Amount& a,
                                   const Amount& b, bool isWarning, Callback yes, Callback no) {
    titleText->GetGameObject().SetActive(!title.empty());
    titleText->SetText(title);
    messageText->SetText(message);
    subjectAText->SetText(a.subject);
    valAText->SetText(a.value);
    subjectBText->SetText(b.subject);
    valBText->SetText(b.value);
    warning->SetActive(isWarning);
    yesCallback = std::move(yes);
    noCallback = std::move(no);
    SetupButtonText(CommonDialog::kYesLocalizeId, CommonDialog::kNoLocalizeId);
}

void ItemConfirmationDialog::SetupButtonText(const std::string& yes, const std::string& no) {
    yesText->UpdateLocalize(yes);
    noText->UpdateLocalize(no);
}

void ItemConfirmationDialog::SetUpScene() {
    DialogBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { SceneCloseAction(); }));
}

void ItemConfirmationDialog::SceneCloseAction([[maybe_unused]] Callback customAction) {
    if (MayBeClosed())
        OnClickNo();
}

void ItemConfirmationDialog::OnClickYes() {
    Agree();
    Run(yesCallback);
}

/// Without anybody who would close it, it closes itself.
void ItemConfirmationDialog::Run(const Callback& callback) {
    if (callback && !callback.IsOrphaned())
        callback();
    else
        Close();
}

void ItemConfirmationDialog::Close() {
    CloseScene(this);
}
