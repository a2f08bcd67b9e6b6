#include "requests/LoginRoad.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/Exchange.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/ServerAccess.hpp"

using namespace Zephyk::Login::Api;
using Quillet::Runtime::ServerCommon::SocketState;
using Zephyk::Api::API;

LoginRoad::LoginRoad()
    : LoginRoad(DeviceCodes::GuidBytes(Saves().userData.Guid()),
                DeviceCodes::GuidBytes(Saves().userData.Key()).value_or(Guid())) {}

Routine LoginRoad::Walk() {
    error = 0;
    co_yield LogIn();
    if (error == 0)
        co_yield ConnectToAgent();
    if (error == 0)
        co_yield SayHello();
    if (error == 0 && Saves().userData.IsCreateUser())
        co_yield TellOfDevice();
    if (error != 0)
        API::Disconnect();
}

Routine LoginRoad::LogIn() {
    if (!guid) {
        error = BadRequest;
        co_return;
    }
    const auto access = std::make_shared<LoginAccess>();
    co_yield ReachLoginServer(access);
    usesV6 = access->usesV6;
    if (LoginAPI::State() != SocketState::Connected) {
        error = access->isHostKnown ? GatewayTimeout : PreconditionFailed;
        co_return;
    }

    constexpr std::int16_t API_VERSION = 19;
    RequestLoginRequest request;
    request.Guid = *guid;
    request.Key = key;
    request.ApiVersion = API_VERSION;
    request.RegionId = DeviceCodes::GetRegionCode();
    request.LanguageId = Saves().userData.LoginLanguage();
    const auto login = std::make_shared<Exchange>(LoginAPI::Connection(), request);
    co_yield login;
    LoginAPI::Disconnect();
    const auto reply = login->Reply();
    if (!reply)
        error = ServiceUnavailable;
    else if (const auto* const welcome = reply->As<RequestLoginResponse>())
        session = *welcome;
    else
        error = ErrorResponse + reply->ResultStatus();
}

Routine LoginRoad::ConnectToAgent() {
    const NetworkConfig& config = *NetworkConfig::Instance();
    co_yield OpenConnection(API::Connection(),
                            AgentAddress(session.AgentEndPoint, config.V6ApiDomain(), config.ApiServer(), usesV6));
    if (API::State() != SocketState::Connected)
        error = GatewayTimeoutAtAppServer;
}

Routine LoginRoad::SayHello() {
    Zephyk::Api::HelloRequest request;
    request.guid = session.Token.value;
    const auto hello = std::make_shared<Exchange>(API::Connection(), request);
    co_yield hello;
    const auto reply = hello->Reply();
    if (!reply || reply->ResultStatus() < 0)
        error = HelloNoneResponse;
    else if (const auto* const welcome = reply->As<Zephyk::Api::HelloResponse>())
        uid = welcome->uid;
    else
        error = HelloErrorResponse + reply->ResultStatus();
}

Routine LoginRoad::TellOfDevice() {
    const auto request = DeviceCodes::Describe<Zephyk::Api::LoginUserRequest>();
    const auto login = std::make_shared<Exchange>(API::Connection(), request);
    co_yield login;
    const auto reply = login->Reply();
    if (!reply)
        error = LoginUserNoneResponse;
    else if (reply->ResultStatus() > 0) // a negative one is no refusal
        error = LoginUserErrorResponse + reply->ResultStatus();
}
