#include "requests/ServerAccess.hpp"

#include "engine/core/Pending.hpp"
#include "engine/text/AddPart.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/net/Udp.hpp"
#include "requests/NetworkConfig.hpp"

#include <thread>

using Quillet::Runtime::IO::Udp;
using Quillet::Runtime::ServerCommon::ServerConnection;
using Quillet::Runtime::ServerCommon::SocketState;
using Zephyk::Login::Api::LoginAPI;

HostQuestion::HostQuestion(const std::string& host, int port) {
    std::thread([state = state, host, port, pending = Pending()] { // out before the thread begins
        const Udp::Lookup found = Udp::GetHostAddressV6(host, port);
        state->isKnown = found.IsRight();
        state->hasV6 = found.IsRight() && !found.GetRight().IsEmpty();
        if (state->hasV6) {
            const std::string written = found.GetRight().Get().ToString(); // "[::1]:80"
            state->address = written.substr(1, written.find(']') - 1);
        }
        state->isAnswered = true;
    })
        .detach();
}

std::string HostOf(const Zephyk::Api::EndPoint& endPoint, char separator) {
    std::string host;
    for (const std::uint8_t part : endPoint.address)
        AddPart(host, {&separator, 1}, std::to_string(part));
    return host;
}

ServerAddress AgentAddress(const Zephyk::Api::EndPoint& agent, const std::string& domain,
                           const std::string& loginServer, bool usesV6) {
    const std::string address = HostOf(agent, '.'), name = HostOf(agent, '-') + domain;
    if (domain.empty())
        return {.host = address, .port = agent.port, .names = {address, loginServer}};
    return {.host = usesV6 ? name : address, .port = agent.port, .usesV6 = usesV6, .names = {name}};
}

Routine ReachLoginServer(std::shared_ptr<LoginAccess> access) {
    const NetworkConfig& config = *NetworkConfig::Instance();
    ServerAddress address{.host = config.ApiServer(), .port = config.ApiPort()};
    const HostQuestion question(address.host, address.port);
    co_yield question;
    access->isHostKnown = question.IsKnown();
    if (!access->isHostKnown)
        co_return;
    ServerConnection& server = LoginAPI::Connection();
    address.usesV6 = question.HasV6() && !NetworkConfig::Instance()->prefersV4;
    co_yield OpenConnection(server, address);
    if (question.HasV6() && server.State() != SocketState::Connected) {
        address.usesV6 = !address.usesV6;
        co_yield OpenConnection(server, address);
    }
    access->usesV6 = server.HasReachedV6();
    if (server.State() == SocketState::Connected)
        NetworkConfig::Instance()->prefersV4 = !access->usesV6;
}

// NOLINTBEGIN(cppcoreguidelines-avoid-reference-coroutine-parameters): connections live as long as the program
Routine CloseConnection(ServerConnection& connection) {
    for (; connection.State() != SocketState::Disconnected; co_yield NextFrame)
        connection.Disconnect();
}

Routine OpenConnection(ServerConnection& connection, ServerAddress address) {
    co_yield CloseConnection(connection);
    ServerConnection::Settings settings = connection.GetSettings();
    settings.UseSSL = NetworkConfig::Instance()->useSSL;
    settings.UseV6 = address.usesV6;
    settings.ServerNames = address.names;
    connection.SetSettings(settings);
    connection.Connect(address.host, address.port, {}, {});
    while (connection.State() == SocketState::Connecting)
        co_yield NextFrame;
}
// NOLINTEND(cppcoreguidelines-avoid-reference-coroutine-parameters)
