#include "scenes/account/RefundDialog.hpp"

#include "assets/LanguageExtension.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"

void RefundDialog::DoneStart() {
    SceneBase::DoneStart();
    GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    StartCoroutine(LoadProc());
}

/// The notice comes in pages, without anything in between.
Routine RefundDialog::LoadProc() {
    const std::int32_t language = LanguageExtension::ToAdvertiseLanguageId(LanguageMasterData::ViewLanguage());
    const auto notice = std::make_shared<std::string>();
    const auto nextPage = std::make_shared<int>(1); // 0 after the last
    co_yield ClientRequest::Instance()->Hello();
    for (int page = 1; page != 0; page = *nextPage) {
        *nextPage = 0; // also when it can't be had, and the player knows
        co_yield ClientRequest::GetRefundMessage(
            {.page = std::uint8_t(page), .langId = language},
            Free([notice, nextPage](const Zephyk::Api::GetRefundMessageResponse& reply) {
                *notice += reply.message.Text();
                *nextPage = reply.page < reply.lastPage ? reply.page + 1 : 0;
            }));
    }
    view->LoadHTML(*notice);
}

/// Where the status is asked again.
void RefundDialog::OnExit() {
    SceneRoot::Instance()->ForceTitleBack({}, false, Define::titleSceneTag);
}
