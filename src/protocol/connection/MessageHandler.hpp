#pragma once

#include "protocol/net/SocketActor.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "protocol/runtime/PacketReader.hpp"

#include <functional>

namespace Quillet::Runtime::ServerCommon {

/// Stands between the socket of one connection and whoever uses it: packs requests, unpacks responses, and passes on
/// what the socket reports. It has no thread of its own: every step from one to another costs as much as the network.
class MessageHandler : public Actors::ActorRef, public std::enable_shared_from_this<MessageHandler> {
public:
    /// Is told each response (an AnyMessage) and each report (a SocketMessage), on the socket's thread.
    using Dispatch = std::function<void(std::any message)>;

    MessageHandler(const MessageTable& messages, Dispatch dispatch)
        : decoder(messages), dispatch(std::move(dispatch)) {}

    /// Before it is told anything.
    void SetSocket(std::weak_ptr<IO::SocketActor> newSocket) { socket = std::move(newSocket); }

    /// From one thread at a time. The connection ends when it can't take the request.
    void Send(const AnyMessage& request);

    using ActorRef::Tell;
    void Tell(Actors::ActorPtr sender, std::any message) override;

private:
    void Unpack(const ByteString& chunk);
    void Decode(const Packet& packet);
    void Stop();

    PacketReader packetReader;
    ProtocolDecoder decoder;
    Dispatch dispatch;
    std::weak_ptr<IO::SocketActor> socket;
    bool isOutOfStep = false;
};

}
