#include "protocol/connection/MessageHandler.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/runtime/Matcher.hpp"

namespace Quillet::Runtime::ServerCommon {

void MessageHandler::Tell(Actors::ActorPtr, std::any message) {
    Match(message)
        .Case<ByteString>([this](const ByteString& chunk) { Unpack(chunk); })
        .Case<IO::SocketMessage>([this](IO::SocketMessage report) { dispatch(report); });
}

void MessageHandler::Unpack(const ByteString& chunk) {
    if (isOutOfStep)
        return;
    try {
        for (const Packet& packet : packetReader.Pickup(chunk))
            if (const std::optional<Packet> inner = packet.Decode(DummyPacketCipher()))
                Decode(*inner);
    } catch (...) {
        Logger::Exception();
        isOutOfStep = true; // nothing more can be read from this stream
        Stop();
    }
}

void MessageHandler::Decode(const Packet& packet) {
    std::optional<AnyMessage> response;
    try {
        ByteStringReader reader(packet.Body());
        response = decoder.DecodeResponse(reader);
    } catch (...) {
        Logger::Exception(); // the next packet may be whole
    }
    if (response)
        dispatch(std::move(*response));
}

void MessageHandler::Send(const AnyMessage& request) {
    try {
        const Packet packet(request.ToByteString(), false);
        if (const std::shared_ptr<IO::SocketActor> current = socket.lock())
            current->Tell(shared_from_this(), packet.Encode(DummyPacketCipher()).ToByteString());
    } catch (...) {
        Logger::Exception();
        Stop();
    }
}

void MessageHandler::Stop() {
    if (const std::shared_ptr<IO::SocketActor> current = socket.lock())
        current->Stop();
}

}
