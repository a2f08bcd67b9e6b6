#include "requests/ServerAccess.hpp"

#include "engine/core/Pending.hpp"
#include "protocol/net/Udp.hpp"
#include "requests/NetworkConfig.hpp"

#include <thread>

using Quillet::Runtime::IO::Udp;
using Quillet::Runtime::ServerCommon::ServerConnection;
using Quillet::Runtime::ServerCommon::SocketState;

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
        host += (host.empty() ? "" : std::string(1, separator)) + std::to_string(part);
    return host;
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
    settings.ServerName = address.name;
    connection.SetSettings(settings);
    connection.Connect(address.host, address.port, {}, {});
    while (connection.State() == SocketState::Connecting)
        co_yield NextFrame;
}
// NOLINTEND(cppcoreguidelines-avoid-reference-coroutine-parameters)
