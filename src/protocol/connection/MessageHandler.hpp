#pragma once

#include "protocol/actors/Actor.hpp"
#include "protocol/net/SocketActor.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "protocol/runtime/PacketReader.hpp"

namespace Quillet::Runtime::ServerCommon {

/// Stands between the socket of one connection and its dispatcher: packs requests, unpacks responses, and passes on
/// what the socket reports. Ends with the connection.
class MessageHandler : public Actors::Actor {
public:
    MessageHandler(const MessageTable& messages, Actors::ActorPtr dispatcher)
        : decoder(messages), dispatcher(std::move(dispatcher)) {}

    /// Before it is told anything.
    void SetSocket(std::shared_ptr<IO::SocketActor> newSocket) { socket = std::move(newSocket); }

    Matcher Receive(const Actors::ActorPtr& sender, const std::any& message) override;

    /// Nothing more can be read from a stream out of step, and a request that could not be sent gets no answer: the
    /// connection ends.
    void ReceiveFailed() override;

private:
    void Unpack(const ByteString& chunk);
    void Decode(const Packet& packet);
    void Send(const AnyMessage& request);
    void PassOn(IO::SocketMessage report);

    PacketReader packetReader;
    ProtocolDecoder decoder;
    Actors::ActorPtr dispatcher;
    std::shared_ptr<IO::SocketActor> socket;
    bool isOutOfStep = false;
};

}
