#include "scenes/account/AccountCooperationDialog.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/NwPushManager.hpp"
#include "shell/web/WebAddress.hpp"
#include "shell/web/WebViewPopup.hpp"

namespace {

/// The service sends the player on to our own login server with the code. That page isn't wanted, only its address.
Routine SignInProc(CallbackOf<std::string> code) {
    const std::string target = "https://" + NetworkConfig::Instance()->ApiServer();
    const std::string request = DeviceCodes::GuidText(DeviceCodes::NewGuid()); // comes back with the code
    const std::string address =
        Format("{0}?client_id={1}&redirect_uri={2}&prompt=login&state={3}",
               {NetworkConfig::Instance()->signInPage,
                WebAddress::Escape(SNSUtility::Decrypto(NwPushManager::Instance()->settings->webClientId)),
                WebAddress::Escape(target), request});
    co_yield Question::In<WebViewPopup>([=](WebViewPopup& popup) {
        popup.LoadURL(address, "");
        popup.view->onLink = {};
        popup.view->onStart = Bound(&popup, [=, &popup](const std::string& page) {
            if (!WebAddress::IsOn(page, target) || WebAddress::GetValue(page, "state") != request)
                return;
            code(WebAddress::GetValue(page, "code"));
            popup.view->Stop();
            CloseScene(&popup);
        });
    });
}

}

bool AccountCooperationDialog::IsOffered() {
    return !NetworkConfig::Instance()->signInPage.empty();
}

void AccountCooperationDialog::Setting(bool isLinked) {
    HVRIDButtonName->UpdateLocalize(isLinked ? "TIT_2102" : "TIT_2101");
}

Routine AccountCooperationDialog::CommonFlow(bool isLinked, CallbackOf<std::string> code) {
    const Question offer = Question::In<AccountCooperationDialog>(
        [isLinked](AccountCooperationDialog& dialog) { dialog.Setting(isLinked); });
    co_yield offer;
    if (!offer.IsYes())
        co_return;
    if (isLinked)
        co_return code(UNLINK);
    AnswerOf<std::string> found;
    co_yield SignInProc(found.Hand());
    if (found && !found->empty())
        code(*found);
    else
        co_yield Question::Notice(Localized("TIT_0407", {Localized("TIT_2100")}));
}
