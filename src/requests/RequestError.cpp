#include "requests/RequestError.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"

#include <map>

namespace {

constexpr std::int32_t NONE_RESPONSE = 190001;
constexpr const char *kErrorCodeFormat = "CR{0:000000}", *kErrorCodeWithSubCodeFormat = "CR{0:000000}-{1:0000}";
constexpr const char *kAPIVersionUnmatchedErrorCode = "CR900501", *kAccountMovedErrorCode = "CR900503";

std::string CodeOf(std::int64_t number, std::uint16_t command) {
    return Format(kErrorCodeWithSubCodeFormat, {number, std::int64_t(static_cast<std::int16_t>(command))});
}

/// The title offers the choices of a player without an account: to fetch the game back, or to begin a new one. Whoever
/// would rather wait finds everything as it was.
Routine OfferGameProc(std::string message) {
    const Question offer = Question::In(
        [message](CommonDialog& dialog) {
            dialog.SettingDirect("", message);
            dialog.SetupLeftButton(Localized("GEN_1003"));
            dialog.SetupRightButton(Localized("GEN_1001"));
        },
        CommonDialog::ERROR_TAG);
    co_yield offer;
    if (offer.IsAnswered() && !offer.IsYes())
        Saves().userData.Leave();
    SceneRoot::Instance()->ForceTitleBack();
}

}

RequestError RequestError::NoReply(std::uint16_t command) {
    return {CodeOf(NONE_RESPONSE, command), {}};
}

RequestError RequestError::Refused(const Quillet::Runtime::AnyMessage& reply) {
    return {CodeOf(reply.ResultStatus(), reply.CmdId()), reply.ResultStatus()};
}

RequestError RequestError::NoLogin(std::int32_t number) {
    return {Format(kErrorCodeFormat, {std::int64_t(number)}), {}};
}

bool RequestError::IsUpdateRequired() const {
    return code == kAPIVersionUnmatchedErrorCode;
}

bool RequestError::IsPlayedElsewhere() const {
    return code == kAccountMovedErrorCode && Saves().userData.IsCreateUser();
}

/// Some errors have a text of their own.
std::string RequestError::Message() const {
    static const std::map<std::string, const char*> kSpecialErrorCodeDictionary{{"CR900903", "TIT_1300"},
                                                                                {"CR701003", "TIT_1301"}};
    if (status) {
        const std::string id = Format("ERR_{0:D4}", {std::int64_t(*status)});
        if (LanguageMasterData::IsLocalizeText(id))
            return Localized(id, {code});
    }
    if (IsPlayedElsewhere())
        return Localized("GEN_0309", {code});
    const auto special = kSpecialErrorCodeDictionary.find(code);
    return Localized(special == kSpecialErrorCodeDictionary.end() ? "GEN_0301" : special->second, {code});
}

void AskForUpdate(CommonDialog& dialog) {
    dialog.SettingDirect("", Localized("TIT_0200"));
    dialog.noneBackKey = true;
    dialog.SetupCenterButton(Localized("GEN_1002"), Free([] { Browser::Open(NetworkConfig::Instance()->StoreURL()); }));
}

Routine ShowDefaultErrorDialog(RequestError error, bool isRetryable, Callback retry) {
    co_yield SceneRoot::Instance()->CommonErrorDialogCheckProc();
    if (error.IsPlayedElsewhere()) {
        co_yield OfferGameProc(error.Message());
        co_return;
    }
    const Question told = error.IsUpdateRequired() ? Question::In(&AskForUpdate, CommonDialog::ERROR_TAG)
                          : isRetryable            ? Question::Retry(error.Message())
                                                   : Question::Error(error.Message(), Localized("GEN_1000"));
    co_yield told;
    if (told.IsAnswered() && !told.IsYes() && !error.IsUpdateRequired())
        SceneRoot::Instance()->ForceTitleBack();
    else if (isRetryable) // also after the store, or when a later error has taken its place
        retry();
}
