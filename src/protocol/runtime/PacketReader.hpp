#pragma once

#include "protocol/runtime/ByteStringReader.hpp"
#include "protocol/runtime/Packet.hpp"

#include <optional>
#include <vector>

namespace Quillet::Runtime {

/// Cuts a connection's bytes, which arrive in chunks of any size, into packets.
class PacketReader {
public:
    /// The packets that the chunk completes. Throws when a length is too long or a checksum is wrong: then the stream
    /// is out of step, and the reader is of no more use.
    std::vector<Packet> Pickup(const ByteString& chunk);

    /// The next packet of the reader; nothing, and nothing read, when a part of it is still to come.
    static std::optional<Packet> ReadPacket(ByteStringReader& reader);

private:
    ByteString previousBytes; // not yet a whole packet
};

}
