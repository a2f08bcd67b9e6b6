#pragma once

#include "engine/device/Program.hpp"
#include "protocol/messages/online/PeerMessages.hpp"

#include <csignal>

namespace StandIn {

/// The server over which clients reach each other when nothing else works: a real one, in a process of its own, which
/// ends with this object.
class Relay {
public:
    Relay();
    ~Relay() { Kill(); }
    Relay(const Relay&) = delete;
    Relay& operator=(const Relay&) = delete;

    /// Every player has a login of his own.
    Zephyk::Api::TurnSrvInfo LoginFor(std::int64_t uid) const;
    void Kill() { server.End(SIGKILL); }

private:
    const std::uint16_t port;
    const std::string secret; // that it shares with the agent server
    Program server;
};

}
