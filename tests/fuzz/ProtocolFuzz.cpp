// Whatever bytes a connection brings: an exception is the worst that may come of them.

#include "protocol/api/AgentMessages.hpp"
#include "protocol/login/LoginMessages.hpp"
#include "protocol/runtime/PacketReader.hpp"

#include <stdexcept>

using namespace Quillet::Runtime;

namespace {

void Decode(const MessageTable& messages, const ByteString& body) {
    ProtocolDecoder decoder(messages);
    for (const bool isRequest : {false, true})
        try {
            ByteStringReader reader(body);
            if (const auto message = isRequest ? decoder.DecodeRequest(reader) : decoder.DecodeResponse(reader)) {
                (void)message->ToByteString();
                (void)message->ToLogText();
            }
        } catch (const std::out_of_range&) {
        }
}

void ReadPackets(const Bytes& bytes) {
    try {
        const std::size_t half = bytes.size() / 2;
        PacketReader reader;
        for (const ByteString& chunk : {ByteString(bytes).Drop(half), ByteString(bytes)})
            for (const Packet& packet : reader.Pickup(chunk))
                (void)packet.Decode(DummyPacketCipher());
    } catch (const std::runtime_error&) {
    }
}

/// A piece of them. The first two say where it lies, which may be beyond the end.
void Cut(const Bytes& bytes) {
    try {
        (void)Packet(ByteString().Add(ByteString::PartBytes(bytes, bytes.at(0), bytes.at(1))), false).Crc();
    } catch (const std::out_of_range&) {
    }
}

}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const Bytes bytes(data, data + size);
    Decode(Zephyk::Api::AgentMessages(), bytes);
    Decode(Zephyk::Login::Api::LoginMessages(), bytes);
    ReadPackets(bytes);
    Cut(bytes);
    return 0;
}
