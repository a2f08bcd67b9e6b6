#include "scenes/account/RefundDialog.hpp"

#include "data/texts/LanguageExtension.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"

void RefundDialog::SetUpScene() {
    SceneBase::SetUpScene();
    view->onLink = Free([](const std::string& link) { Browser::Open(link); }); // forms need a real one
    view->LoadHTML(Localized("TIT_0211")); // until the notice is there, and while no server answers
}

void RefundDialog::DoneStart() {
    SceneBase::DoneStart();
    GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    StartCoroutine(LoadProc());
}

/// The notice comes in pages, without anything in between. One that isn't whole is not shown.
Routine RefundDialog::LoadProc() {
    const std::int32_t language = LanguageExtension::ToAdvertiseLanguageId(LanguageMasterData::ViewLanguage());
    const auto notice = std::make_shared<std::string>();
    co_yield ClientRequest::Instance()->Hello();
    const ICommand all = ClientRequest::GetRefundMessage(
        {.langId = language},
        Free([notice](const Zephyk::Api::GetRefundMessageResponse& page) { *notice += page.message.Text(); }));
    co_yield all;
    if (all->isDone())
        view->LoadHTML(*notice);
}

/// Where the status is asked again.
void RefundDialog::OnExit() {
    SceneRoot::Instance()->ForceTitleBack();
}
