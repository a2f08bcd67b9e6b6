#include "scenes/account/TermsDialogs.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/text/ParseNumber.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/Browser.hpp"

namespace {

using Type = Saved::VersionCash::Type;

/// 0 when nothing readable is said.
std::int32_t PresentVersion(Type type) {
    const auto setting = common_setting::GetData(type == Type::Term ? "termsofservice_ver" : "privatepolicy_ver");
    return setting ? TryParseNumber<std::int32_t>(setting->value).value_or(0) : 0;
}

void OpenDocument(Type type) {
    Browser::OpenPage(type == Type::Term ? "terms" : "privacy");
}

}

void TermsOfServiceDialog::OnTermsOfService() {
    OpenDocument(Type::Term);
}

void TermsOfServiceDialog::OnPrivacyPolicy() {
    OpenDocument(Type::Private);
}

Routine TermsOfServiceDialog::Open(Callback accepted) {
    const Question terms = Question::In<TermsOfServiceDialog>([](TermsOfServiceDialog&) {});
    co_yield terms;
    if (!terms.IsYes())
        co_return;
    for (const Type type : {Type::Term, Type::Private})
        Saves().versionCash.UpdateVersion(PresentVersion(type), type);
    accepted();
}

void DataRequestDialog::SceneCloseAction(Callback customAction) {
    if (!MayBeClosed())
        return;
    OnDone();
    DialogBase::SceneCloseAction(std::move(customAction));
}

void DataRequestDialog::OnPrivacyPolicy() {
    OpenDocument(Type::Private);
}

Routine DataRequestDialog::Open(CallbackOf<bool> finish) {
    const auto isRefused = std::make_shared<bool>(false);
    co_yield Question::In<DataRequestDialog>(
        [isRefused](DataRequestDialog& dialog) { dialog.Setting(Free([isRefused] { *isRefused = true; })); });
    finish(!*isRefused);
}

void TermsOfServiceUpdateDialog::Setting(Type newType) {
    type = newType;
    const bool isTerm = type == Type::Term;
    Setting(isTerm ? "TIT_0600" : "TIT_0650", isTerm ? "TIT_0601" : "TIT_0651");
    Button->UpdateLocalize(isTerm ? "CMN_0023" : "CMN_0024");
}

void TermsOfServiceUpdateDialog::DoneStart() {
    GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    DialogBase::DoneStart();
}

void TermsOfServiceUpdateDialog::OnOpenWebView() {
    OpenDocument(type);
}

Routine TermsOfServiceUpdateDialog::CheckProc() {
    for (const Type type : {Type::Term, Type::Private}) {
        const std::int32_t accepted =
            type == Type::Term ? Saves().versionCash.Termsofservice() : Saves().versionCash.Privatepolicy();
        if (accepted == PresentVersion(type))
            continue;
        co_yield Question::In<TermsOfServiceUpdateDialog>(
            [type](TermsOfServiceUpdateDialog& dialog) { dialog.Setting(type); });
        Saves().versionCash.UpdateVersion(PresentVersion(type), type);
    }
}
