#include "scenes/account/CapyDialog.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/web/WebAddress.hpp"

namespace {

/// What the page says, as Base64 behind the scheme of such links.
struct CapyJson {
    std::int32_t status = -1; // 0: passed
    FIELDS(status)
};

}

std::string CapyDialog::GetHashBase64(const std::string& value) {
    return ToBase64(FromHex(Sha1Text(value)).value());
}

void CapyDialog::Show(const std::string& address) {
    isLoaded = false;
    const Callback close = Bound(this, [this] { CloseScene(this); });
    view->onLink = Bound(this, [this](const std::string& link) { JsEvent(link); });
    view->LoadURL(address, Bound(this, [this] { isLoaded = true; }), close);
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(close); // an attempt like any other
    StartCoroutine(TimeOutProc());
}

/// What says nothing is ignored.
void CapyDialog::JsEvent(const std::string& link) {
    constexpr std::string_view SCHEME = "game:";
    if (!link.starts_with(SCHEME))
        return view->LoadURL(link);
    Guard("human check", [&] {
        if (FromJsonText<CapyJson>(FromBase64(std::string_view(link).substr(SCHEME.size()))).status == 0)
            Agree();
        CloseScene(this);
    });
}

/// Nobody is kept away by a page that doesn't come.
Routine CapyDialog::TimeOutProc() {
    constexpr Seconds TIME_OUT{10};
    co_yield TIME_OUT;
    if (isLoaded)
        co_return;
    Agree();
    CloseScene(this);
}

Routine CapyDialog::Open(std::string guid, Callback passed) {
    constexpr int COUNT_MAX = 3; // after so many failures there is one more attempt
    const std::string language = Languages::Of(LanguageMasterData::ViewLanguage()).code;
    const std::string address = NetworkConfig::Instance()->verificationPage +
                                "?u=" + WebAddress::Escape(GetHashBase64(guid)) + "&lang=" + language;
    for (int failures = 1; failures <= COUNT_MAX + 1; failures++) {
        const Question check = Question::In<CapyDialog>([address](CapyDialog& dialog) { dialog.Show(address); });
        co_yield check;
        if (check.IsYes())
            co_return passed();
        co_yield Question::In(
            [failures](CommonDialog& dialog) {
                dialog.SetupNotice(Localized(failures > COUNT_MAX ? "CMN_1301" : "CMN_1300"));
                GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(
                    Bound(&dialog, [&dialog] { CloseScene(&dialog); }));
            },
            CommonDialog::ERROR_TAG);
    }
}
