#pragma once

#include "protocol/connection/ServerConnection.hpp"

/// A request on the wire, and the wait for its reply: it ends with the reply, with the connection, or when the server
/// has said nothing for too long.
class Exchange {
public:
    using AnyMessage = Quillet::Runtime::AnyMessage;
    using ServerConnection = Quillet::Runtime::ServerCommon::ServerConnection;

    static constexpr double kNetworkTimeout = 15; // seconds, also while the game stands still

    /// The reply comes as the same command, unless another is named.
    Exchange(ServerConnection& connection, const AnyMessage& request)
        : Exchange(connection, request, request.CmdId()) {}
    Exchange(ServerConnection& connection, const AnyMessage& request, std::uint16_t replyId);

    bool KeepWaiting() const;

    /// Nothing when none came.
    std::optional<AnyMessage> Reply() const;

private:
    /// What the connection's thread puts the reply into. It outlives both sides.
    struct Box {
        std::mutex mutex;
        std::optional<AnyMessage> reply;
    };

    ServerConnection& connection;
    std::shared_ptr<Box> box = std::make_shared<Box>();
    double start;
};
