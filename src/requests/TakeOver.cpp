#include "requests/TakeOver.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/Exchange.hpp"
#include "requests/LoginRoad.hpp"
#include "requests/ServerAccess.hpp"
#include "shell/chrome/ConnectingView.hpp"

using namespace Zephyk::Api;
using namespace Zephyk::Login::Api;
using Quillet::Runtime::AnyMessage;
using Quillet::Runtime::ServerCommon::ServerConnection;
using Quillet::Runtime::ServerCommon::SocketState;

namespace {

constexpr std::uint8_t kLoginAPISnsIdLoginRomRegion = 1;

ServerConnection& LoginServer() {
    return Zephyk::Login::Api::LoginAPI::Connection();
}

AnyMessage WhoIs(const PreviewTakeOverUserStatusRequest& account) {
    if (!account.IsGameCenter()) {
        RequestUserInfoWithSnsIdRequest request;
        request.RomRegion = kLoginAPISnsIdLoginRomRegion;
        request.SnsT = Zephyk::Login::Api::SnsType(account.snsT);
        request.Token = account.token;
        request.TokenSecret = account.tokenSecret;
        return request;
    }
    RequestUserInfoWithGameCenterIdRequest request;
    request.RomRegion = kLoginAPISnsIdLoginRomRegion;
    request.GameCenterId = account.token;
    request.BundleId = account.tokenSecret;
    request.PublicKeyUrl = account.publicKeyUrl;
    request.Signature = account.signature;
    request.Salt = account.salt;
    request.SignTimestamp = account.signTimestamp;
    return request;
}

template <class Found>
void Take(PreviewTakeOverUserStatusResponse& result, const Found& found) {
    result = {.cmdId = result.kCmdId,
              .resultStatus = 0,
              .PlayerID = found.PlayerId.Text(),
              .PlayerName = found.PlayerName.Text(),
              .RemainingTime = found.RemainingTime};
}

/// The connection to the login server stays open when an account was found: the next step needs it.
Routine Preview(PreviewTakeOverUserStatusRequest account, std::shared_ptr<PreviewTakeOverUserStatusResponse> result) {
    using Result = PreviewTakeOverUserStatusResponse;
    co_yield CloseConnection(API::Connection());
    co_yield CloseConnection(LoginServer()); // from an earlier preview
    const auto access = std::make_shared<LoginAccess>();
    co_yield ReachLoginServer(access);
    if (LoginServer().State() != SocketState::Connected) {
        *result = {.cmdId = Result::kCmdId,
                   .resultStatus = access->isHostKnown ? Result::kResultStatusLoginErrorCodeGatewayTimeout
                                                       : Result::kResultStatusLoginErrorCodePreconditionFailed};
        co_return;
    }
    const AnyMessage question = WhoIs(account);
    const auto exchange = std::make_shared<Exchange>(LoginServer(), question);
    co_yield exchange;
    const std::optional<AnyMessage> reply = exchange->Reply();
    if (reply && reply->As<RequestUserInfoWithSnsIdResponse>())
        Take(*result, *reply->As<RequestUserInfoWithSnsIdResponse>());
    else if (reply && reply->As<RequestUserInfoWithGameCenterIdResponse>())
        Take(*result, *reply->As<RequestUserInfoWithGameCenterIdResponse>());
    else if (reply)
        *result = {.cmdId = std::int16_t(reply->CmdId()), .resultStatus = reply->ResultStatus()};
    else
        result->resultStatus = std::int16_t(question.CmdId());
    if (result->resultStatus != 0)
        LoginServer().Disconnect();
}

Routine TakeOverProc(std::shared_ptr<GetTakeOverUserStatusResponse> result) {
    using Result = GetTakeOverUserStatusResponse;
    if (LoginServer().State() != SocketState::Connected) {
        *result = {.cmdId = Result::kCmdId, .resultStatus = Result::kResultStatusLoginErrorCodeServiceUnavailable};
        co_return;
    }
    const Saved::UserData& account = Saves().userData;
    RequestLoginIdRequest request;
    request.NewGuid = result->LoginGuid = DeviceCodes::GuidBytes(account.TakeOverGuid()).value();
    request.NewKey = result->LoginKey = DeviceCodes::GuidBytes(account.TakeOverKey()).value();
    const auto exchange = std::make_shared<Exchange>(LoginServer(), request);
    co_yield exchange;
    const std::optional<AnyMessage> reply = exchange->Reply();
    if (const auto* const account = reply ? reply->As<RequestLoginIdResponse>() : nullptr) {
        result->cmdId = Result::kCmdId;
        result->resultStatus = 0;
        result->UserId = account->Uid;
        result->RegionId = account->RegionId.Text();
        result->LanguageId = account->LanguageId.Text();
    } else if (reply) {
        *result = {.cmdId = std::int16_t(reply->CmdId()), .resultStatus = reply->ResultStatus()};
    }
    co_yield CloseConnection(LoginServer());
}

/// Shows that a server is asked, and tells the outcome.
template <class Result>
Routine Run(std::shared_ptr<Command> command, std::shared_ptr<Result> result, Routine work,
            CallbackOf<const Result&> onSucceeded, CallbackOf<const Result&> onFailure) {
    const Finally ended([command] { command->Abort(); });
    ConnectingView view;
    view.Show();
    co_yield std::move(work);
    view.Hide();
    (result->resultStatus == 0 ? onSucceeded : onFailure)(*result);
    command->End();
}

Routine Cancel(std::shared_ptr<Command> command, Callback onSucceeded) {
    while (LoginServer().State() == SocketState::Connecting)
        co_yield NextFrame;
    if (LoginServer().State() == SocketState::Connected)
        co_yield CloseConnection(LoginServer());
    onSucceeded();
    command->End();
}

}

/// When only the reply was lost, the server knows the new credentials, and the old device's no longer. When the request
/// was lost, it takes them for those of a new player: so only the id tells whose they are. Any other refusal tells
/// nothing.
Routine TakeOver::AskAgain(std::shared_ptr<GetTakeOverUserStatusResponse> result, std::string playerId) {
    ConnectingView view;
    view.Show();
    const auto road = std::make_shared<LoginRoad>(result->LoginGuid, result->LoginKey);
    co_yield road->Walk();
    const auto question = std::make_shared<Exchange>(API::Connection(), GetUserCodeRequest());
    co_yield question;
    const std::optional<AnyMessage> reply = question->Reply();
    co_yield CloseConnection(API::Connection());

    constexpr std::int16_t UNKNOWN = std::int16_t(LoginResultStatus::AuthorizationFailure);
    const auto* const code = reply && reply->ResultStatus() == 0 ? reply->As<GetUserCodeResponse>() : nullptr;
    if (code && code->playerId.Text() == playerId) {
        result->UserId = road->Uid();
        result->RegionId = DeviceCodes::GetRegionCode();
        result->LanguageId = Saves().userData.LoginLanguage();
        result->resultStatus = 0;
        result->cmdId = GetTakeOverUserStatusResponse::kCmdId;
    } else if (code || road->Error() == LoginRoad::ErrorResponse + UNKNOWN) {
        *result = {.cmdId = std::int16_t(RequestLoginIdRequest::CmdId), .resultStatus = UNKNOWN};
    }
}

ICommand ApiCalls::PreviewTakeOverUserStatus(PreviewTakeOverUserStatusRequest request,
                                             CallbackOf<const PreviewTakeOverUserStatusResponse&> onSucceeded,
                                             CallbackOf<const PreviewTakeOverUserStatusResponse&> onFailure) {
    const auto command = std::make_shared<Command>();
    const auto result = std::make_shared<PreviewTakeOverUserStatusResponse>();
    StartWithRequests(Run(command, result, Preview(std::move(request), result), onSucceeded, onFailure));
    return command;
}

ICommand ApiCalls::GetTakeOverUserStatus(CallbackOf<const GetTakeOverUserStatusResponse&> onSucceeded,
                                         CallbackOf<const GetTakeOverUserStatusResponse&> onFailure) {
    const auto command = std::make_shared<Command>();
    const auto result = std::make_shared<GetTakeOverUserStatusResponse>();
    StartWithRequests(Run(command, result, TakeOverProc(result), onSucceeded, onFailure));
    return command;
}

ICommand ApiCalls::CancelPreviewTakeOverUserStatus(Callback onSucceeded) {
    const auto command = std::make_shared<Command>();
    StartWithRequests(Cancel(command, std::move(onSucceeded)));
    return command;
}
