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
        state->isAnswered = true;
    })
        .detach();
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
