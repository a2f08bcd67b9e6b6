#include "protocol/connection/MessageHandler.hpp"

#include "protocol/actors/Logger.hpp"

namespace Quillet::Runtime::ServerCommon {

Matcher MessageHandler::Receive(const Actors::ActorPtr&, const std::any& message) {
    return Match(message)
        .Case<ByteString>([this](const ByteString& chunk) { Unpack(chunk); })
        .Case<AnyMessage>([this](const AnyMessage& request) { Send(request); })
        .Case<IO::SocketMessage>([this](IO::SocketMessage report) { PassOn(report); });
}

void MessageHandler::ReceiveFailed() {
    isOutOfStep = true;
    if (socket)
        socket->Stop();
}

void MessageHandler::Unpack(const ByteString& chunk) {
    if (isOutOfStep)
        return;
    for (const Packet& packet : packetReader.Pickup(chunk))
        if (const std::optional<Packet> inner = packet.Decode(DummyPacketCipher()))
            Decode(*inner);
}

void MessageHandler::Decode(const Packet& packet) {
    try {
        ByteStringReader reader(packet.Body());
        if (std::optional<AnyMessage> response = decoder.DecodeResponse(reader))
            dispatcher->Tell(Self(), std::move(*response));
    } catch (...) {
        Logger::Exception(); // the next packet may be whole
    }
}

void MessageHandler::Send(const AnyMessage& request) {
    const Packet packet(request.ToByteString(), false);
    socket->Tell(Self(), packet.Encode(DummyPacketCipher()).ToByteString());
}

void MessageHandler::PassOn(IO::SocketMessage report) {
    if (report == IO::SocketMessage::Disconnected) {
        socket = nullptr;
        Stop();
    }
    dispatcher->Tell(Self(), report);
}

}
