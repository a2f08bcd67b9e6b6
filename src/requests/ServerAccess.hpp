#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/api/Users.hpp"
#include "protocol/connection/ServerConnection.hpp"

/// Asks the name service for a host, on a thread of its own: it may take its time.
class HostQuestion {
public:
    HostQuestion(const std::string& host, int port);

    bool KeepWaiting() const { return !state->isAnswered; }
    bool IsKnown() const { return state->isKnown; }
    bool HasV6() const { return state->hasV6; }
    /// Its IPv6 address, once that is known; else empty.
    std::string Address() const { return state->isAnswered ? state->address : ""; }

private:
    struct State {
        std::atomic<bool> isAnswered = false, isKnown = false, hasV6 = false;
        std::string address; // before the answer
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// Servers are named by their addresses: "10-0-0-7" below the common domain.
std::string HostOf(const Zephyk::Api::EndPoint& endPoint, char separator);

/// How the client reaches a server.
struct ServerAddress {
    std::string host;
    int port = 0;
    bool usesV6 = false;
    std::vector<std::string> names{}; // of which its certificate must bear one, when that isn't only the host's
};

/// How the agent server is reached that the login server has named. Its certificate bears its address below the
/// servers' common domain; without a domain the address itself, or the login server's name.
ServerAddress AgentAddress(const Zephyk::Api::EndPoint& agent, const std::string& domain,
                           const std::string& loginServer, bool usesV6);

/// Connects anew, in place of what is left of an earlier connection. Ends when the connection stands or has failed.
Routine OpenConnection(Quillet::Runtime::ServerCommon::ServerConnection& connection, ServerAddress address);
/// Ends when it is closed.
Routine CloseConnection(Quillet::Runtime::ServerCommon::ServerConnection& connection);

/// What the way to the login server has shown.
struct LoginAccess {
    bool isHostKnown = false, usesV6 = false;
};
/// Connects to it. Where its name has addresses of both kinds, one of them may lead nowhere, and take long to show it:
/// the one that worked last comes first.
Routine ReachLoginServer(std::shared_ptr<LoginAccess> access);
