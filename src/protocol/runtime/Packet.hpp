#pragma once

#include "protocol/runtime/ByteString.hpp"

#include <optional>

namespace Quillet::Runtime {

/// Changes a whole framed packet, which is then framed again.
class PacketCipher {
public:
    virtual ~PacketCipher() = default;
    virtual ByteString Encrypt(const ByteString& packet) const = 0;
    virtual ByteString Decrypt(const ByteString& packet) const = 0;
};

/// Leaves the bytes as they are.
class DummyPacketCipher : public PacketCipher {
public:
    ByteString Encrypt(const ByteString& packet) const override { return packet; }
    ByteString Decrypt(const ByteString& packet) const override { return packet; }
};

/// A body between its length and its checksum. An outer packet holds another one, and writes its length negated.
class Packet {
public:
    static constexpr std::size_t MAX_PACKET_SIZE = 5000;

    Packet(ByteString body, bool isOuter);

    const ByteString& Body() const { return body; }
    std::int16_t Crc() const { return crc; }

    ByteString ToByteString() const;

    /// The outer packet around this one; an outer packet returns itself.
    Packet Encode(const PacketCipher& cipher) const;

    /// The packet in an outer one, or nothing when it is damaged; an inner packet returns itself.
    std::optional<Packet> Decode(const PacketCipher& cipher) const;

    static std::int16_t CalcCrc(const ByteString& body);

private:
    ByteString body;
    bool isOuter;
    std::int16_t crc;
};

}
