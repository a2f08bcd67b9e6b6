#include "protocol/runtime/PacketReader.hpp"

#include "protocol/runtime/VLong.hpp"

#include <stdexcept>
#include <string>

namespace Quillet::Runtime {

std::vector<Packet> PacketReader::Pickup(const ByteString& chunk) {
    previousBytes.Add(chunk);
    ByteStringReader reader(previousBytes);
    std::vector<Packet> packets;
    while (std::optional<Packet> packet = ReadPacket(reader))
        packets.push_back(std::move(*packet));
    previousBytes = reader.ReadBytes(reader.Length()); // in one piece, however small the chunks are
    return packets;
}

std::optional<Packet> PacketReader::ReadPacket(ByteStringReader& reader) {
    if (reader.Length() == 0) // the usual end: no need to throw for it
        return std::nullopt;
    const std::size_t start = reader.Position();
    try {
        const std::int64_t length = VLong::Read(reader);
        const bool isOuter = length < 0;
        const std::uint64_t size = isOuter ? -static_cast<std::uint64_t>(length) : static_cast<std::uint64_t>(length);
        if (size > Packet::MAX_PACKET_SIZE)
            throw std::runtime_error("Invalid Packet Length:Too Long => " + std::to_string(size));

        Packet packet(reader.ReadBytes(static_cast<std::size_t>(size)), isOuter);
        const std::int16_t received = reader.ReadShortLE();
        if (received != packet.Crc())
            throw std::runtime_error("Packet CRC unmatched " + std::to_string(received) + " <=> " +
                                     std::to_string(packet.Crc()));
        return packet;
    } catch (const std::out_of_range&) {
        reader.Rewind(reader.Position() - start);
        return std::nullopt;
    }
}

}
