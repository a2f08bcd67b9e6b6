#pragma once

#include "protocol/messages/online/PeerMessages.hpp"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// The way to another player's client: direct where their networks allow it, else over a relay server. It has no
/// thread: all that it does happens in Poll().
class IceLink {
public:
    enum class State { Gathering, Gathered, Checking, Connected, Failed };
    struct Ways {
        bool direct = true, relay = true;
    };

    /// Asks the server for the addresses under which this client can be reached. In networks that have only IPv6, the
    /// server has an address of its own.
    IceLink(const Zephyk::Api::TurnSrvInfo& server, bool isControlling, Ways ways, std::string address = {});
    ~IceLink();

    /// Once a frame.
    void Poll();
    State GetState() const;

    /// What the other client has to know. Once that is gathered.
    Zephyk::Api::PeerInfo LocalInfo() const;
    /// Tries all ways to it at once. The first that works is taken, a better one replaces it.
    void Connect(const Zephyk::Api::PeerInfo& other);

    /// Whole, but it can be lost, late or doubled.
    void Send(std::string_view datagram);
    std::optional<std::string> Receive();

    Zephyk::Api::CandidateType ConnectedType() const;

    /// Gives the relay's address back, which takes some more polls.
    void Close();
    bool IsClosed() const;

private:
    struct Agent;
    std::unique_ptr<Agent> agent;
};
