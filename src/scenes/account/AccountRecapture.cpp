#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/TakeOver.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/account/AccountSave.hpp"
#include "shell/dialogs/Question.hpp"

using namespace Zephyk::Api;
using Zephyk::Login::Api::LoginResultStatus;

namespace {

using Preview = PreviewTakeOverUserStatusResponse;
using Status = GetTakeOverUserStatusResponse;

/// As the support reads it.
template <class Reply>
std::string ErrorCodeOf(const Reply& reply) {
    constexpr std::int64_t NO_REPLY = 90001, FROM_DEVICE = 990000 - 10000;
    std::int64_t reason = reply.resultStatus, detail = reply.cmdId;
    if (reply.cmdId == Reply::kCmdIdInnerAPINoneResponse) {
        reason = NO_REPLY;
        detail = reply.resultStatus;
    } else if (reply.cmdId == Reply::kCmdId) {
        reason = FROM_DEVICE + (reply.resultStatus > 20000 ? reply.resultStatus - 10000 : reply.resultStatus);
    }
    return Format("TK2{0:00000}-{1:0000}", {reason, detail});
}

/// Why there is no game to take along.
const char* ReasonFor(const Preview& reply) {
    if (reply.resultStatus == Preview::kResultStatusLoginErrorCodePreconditionFailed)
        return "ERR_9999";
    return reply.resultStatus == std::int16_t(LoginResultStatus::NotFound) ? "TIT_0409" : "TIT_0408";
}

/// The login server has waited with the account that it found.
Routine TurnBackProc() {
    co_yield ClientRequest::CancelPreviewTakeOverUserStatus();
    co_yield Question::Error(Localized("TIT_0407", {Localized("TIT_2100")}));
}

/// The device knows how it will log in before the server does: else an account would be lost that has moved while the
/// game ended.
Routine PrepareProc(std::string playerId) {
    Saves().userData.SetTakeOver({.guid = DeviceCodes::GuidText(DeviceCodes::NewGuid()),
                                  .playerId = std::move(playerId),
                                  .key = {DeviceCodes::GuidText(DeviceCodes::NewGuid())}});
    co_yield SaveAccountProc();
}

/// Until it is known whether the account has moved, or the player has had enough of asking.
Routine InsistProc(std::shared_ptr<Status> status) {
    while (status->IsLost()) {
        co_yield TakeOver::AskAgain(status, Saves().userData.TakeOverPlayerId());
        if (!status->IsLost())
            break;
        const Question again = Question::In([](CommonDialog& dialog) { dialog.SetupYesNo(Localized("TIT_0713")); },
                                            CommonDialog::ERROR_TAG);
        co_yield again;
        if (!again.IsYes())
            break;
    }
}

/// From now on this device is the player's.
Routine KeepAccountProc(Status status) {
    Saved::UserData& account = Saves().userData;
    if (account.HasLeft(status.UserId))
        co_yield Saves().RecallPlayer();
    account.UpdateGuidAndKey(DeviceCodes::GuidText(status.LoginGuid), DeviceCodes::GuidText(status.LoginKey));
    account.UpdateUid(status.UserId);
    account.UpdateRegion(status.RegionId);
    account.UpdateLoginLanguage(status.LanguageId);
    account.UpdateUserCode(account.TakeOverPlayerId(), "");
    account.SetTakeOver({});
    co_yield SaveAccountProc();
}

/// Only a refusal leaves all as it was.
Routine ConcludeProc(std::shared_ptr<Status> status, Callback succeeded) {
    if (status->resultStatus == 0) {
        co_yield KeepAccountProc(*status);
        succeeded();
        co_yield Question::Notice(Localized("TIT_0406", {Localized("TIT_2100")}));
        co_return;
    }
    if (!status->IsLost()) {
        Saves().userData.SetTakeOver({});
        co_yield SaveAccountProc();
    }
    co_yield Question::Error(Localized(status->IsLost() ? "TIT_0408" : "TIT_0712", {ErrorCodeOf(*status)}));
}

}

Routine AccountCooperationDialog::RecaptureOpen(Callback succeeded) {
    AnswerOf<std::string> code;
    co_yield CommonFlow(false, code.Hand());
    if (!code)
        co_return;

    AnswerOf<Preview> found;
    const CallbackOf<const Preview&> keep = found.Hand();
    co_yield ClientRequest::PreviewTakeOverUserStatus({.snsT = std::int32_t(SnsType::Hvr), .token = *code}, keep, keep);
    if (!found)
        co_return; // somebody gave it up
    if (found->resultStatus != 0) {
        co_yield Question::Error(Localized(ReasonFor(*found), {ErrorCodeOf(*found)}));
        co_return;
    }
    if (found->RemainingTime > 0) {
        co_yield ClientRequest::CancelPreviewTakeOverUserStatus();
        co_yield Question::Error(Localized("TIT_0729"));
        co_return;
    }

    const std::string account = Localized("TIT_0401", {Saved::UserData::Shown(found->PlayerID), found->PlayerName}) +
                                "\n\n" + Localized("TIT_0402") + "\n\n" + Localized("TIT_0403");
    for (const std::string& text : {account, Localized("TIT_0404")}) {
        const Question sure = Question::YesNo(text);
        co_yield sure;
        if (!sure.IsYes()) {
            co_yield TurnBackProc();
            co_return;
        }
    }

    const auto status = std::make_shared<Status>();
    const auto take = Free([status](const Status& reply) { *status = reply; });
    co_yield PrepareProc(found->PlayerID);
    co_yield ClientRequest::GetTakeOverUserStatus(take, take);
    co_yield InsistProc(status);
    co_yield ConcludeProc(status, std::move(succeeded));
}

Routine AccountCooperationDialog::RecaptureAgain(Callback succeeded) {
    const auto guid = DeviceCodes::GuidBytes(Saves().userData.TakeOverGuid()),
               key = DeviceCodes::GuidBytes(Saves().userData.TakeOverKey());
    if (!guid || !key)
        co_return;
    const auto status = std::make_shared<Status>();
    status->LoginGuid = *guid;
    status->LoginKey = *key;
    co_yield InsistProc(status);
    co_yield ConcludeProc(status, std::move(succeeded));
}
