#include "requests/LoginRoad.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/Pending.hpp"
#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/net/Udp.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/Exchange.hpp"
#include "requests/NetworkConfig.hpp"

#include <thread>

using namespace Zephyk::Login::Api;
using Quillet::Runtime::IO::Udp;
using Quillet::Runtime::ServerCommon::SocketState;
using Zephyk::Api::API;

namespace {

constexpr std::int16_t API_VERSION = 19;

/// Asks the name service on a thread of its own: it may take its time.
class HostQuestion {
public:
    HostQuestion(const std::string& host, int port) {
        std::thread([state = state, host, port] {
            const Pending pending;
            const Udp::Lookup found = Udp::GetHostAddressV6(host, port);
            state->isKnown = found.IsRight();
            state->hasV6 = found.IsRight() && !found.GetRight().IsEmpty();
            state->isAnswered = true;
        }).detach();
    }

    bool KeepWaiting() const { return !state->isAnswered; }
    bool IsKnown() const { return state->isKnown; }
    bool HasV6() const { return state->hasV6; }

private:
    struct State {
        std::atomic<bool> isAnswered = false, isKnown = false, hasV6 = false;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// "10.20.30.40", or with hyphens.
std::string HostOf(const Zephyk::Api::EndPoint& endPoint, char separator) {
    std::string host;
    for (const std::uint8_t part : endPoint.address)
        host += (host.empty() ? "" : std::string(1, separator)) + std::to_string(part);
    return host;
}

}

Routine LoginRoad::Walk() {
    error = 0;
    co_yield LookUpHost();
    if (error == 0)
        co_yield LogIn();
    if (error == 0)
        co_yield ConnectToAgent();
    if (error == 0)
        co_yield SayHello();
    if (error == 0 && UserDataRoot::Instance()->localSaveData->userData.IsCreateUser())
        co_yield TellOfDevice();
    if (error != 0)
        API::Disconnect();
}

Routine LoginRoad::LookUpHost() {
    const HostQuestion question(NetworkConfig::Instance()->ApiServer(), NetworkConfig::Instance()->ApiPort());
    co_yield question;
    usesV6 = question.HasV6();
    if (!question.IsKnown())
        error = PreconditionFailed;
}

Routine LoginRoad::LogIn() {
    const auto& account = UserDataRoot::Instance()->localSaveData->userData;
    const std::optional<Guid> guid = DeviceCodes::GuidBytes(account.Guid());
    if (!guid) {
        error = BadRequest;
        co_return;
    }
    const NetworkConfig& config = *NetworkConfig::Instance();
    co_yield Open(LoginAPI::Connection(), config.ApiServer(), config.ApiPort(), "");
    if (LoginAPI::State() != SocketState::Connected) {
        error = GatewayTimeout;
        co_return;
    }

    RequestLoginRequest request;
    request.Guid = *guid;
    request.Key = DeviceCodes::GuidBytes(account.Key()).value_or(Guid());
    request.ApiVersion = API_VERSION;
    request.RegionId = DeviceCodes::GetRegionCode();
    request.LanguageId = account.LoginLanguage();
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

/// Its certificate names it by its address, below the servers' common domain.
Routine LoginRoad::ConnectToAgent() {
    const std::string& domain = NetworkConfig::Instance()->V6ApiDomain();
    const std::string name = HostOf(session.AgentEndPoint, '-') + domain;
    co_yield Open(API::Connection(), usesV6 ? name : HostOf(session.AgentEndPoint, '.'), session.AgentEndPoint.port,
                  domain.empty() ? "" : name);
    if (API::State() != SocketState::Connected)
        error = GatewayTimeoutAtAppServer;
}

Routine LoginRoad::SayHello() {
    Zephyk::Api::HelloRequest request;
    request.guid = session.Token.value;
    const auto hello = std::make_shared<Exchange>(API::Connection(), request);
    co_yield hello;
    const auto reply = hello->Reply();
    if (!reply)
        error = HelloNoneResponse;
    else if (const auto* const welcome = reply->As<Zephyk::Api::HelloResponse>())
        uid = welcome->uid;
    else
        error = HelloErrorResponse + reply->ResultStatus();
}

Routine LoginRoad::TellOfDevice() {
    Zephyk::Api::LoginUserRequest request;
    request.romType = DeviceCodes::kRomType;
    request.platformId = DeviceCodes::kPlatformCode;
    request.platformUserId = DeviceCodes::GetPlatformUserId();
    request.countryCode = DeviceCodes::GetCountryCode();
    request.currencyCode = DeviceCodes::GetCurrencyCode();
    request.adId = DeviceCodes::GetAdvertisingId();
    const auto login = std::make_shared<Exchange>(API::Connection(), request);
    co_yield login;
    const auto reply = login->Reply();
    if (!reply)
        error = LoginUserNoneResponse;
    else if (reply->ResultStatus() > 0) // a negative one is no refusal
        error = LoginUserErrorResponse + reply->ResultStatus();
}

/// In place of what is left of an earlier connection.
Routine LoginRoad::Open(ServerConnection& connection, std::string host, int port, std::string serverName) {
    for (; connection.State() != SocketState::Disconnected; co_yield NextFrame)
        connection.Disconnect();
    ServerConnection::Settings settings = connection.GetSettings();
    settings.UseSSL = NetworkConfig::Instance()->useSSL;
    settings.UseV6 = usesV6;
    settings.ServerName = serverName;
    connection.SetSettings(settings);
    connection.Connect(host, port, {}, {});
    while (connection.State() == SocketState::Connecting)
        co_yield NextFrame;
}
