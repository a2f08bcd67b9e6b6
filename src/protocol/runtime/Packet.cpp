#include "protocol/runtime/Packet.hpp"

#include "protocol/runtime/PacketReader.hpp"
#include "protocol/runtime/VLong.hpp"

#include <exception>

namespace Quillet::Runtime {

Packet::Packet(ByteString body, bool isOuter) : body(std::move(body)), isOuter(isOuter), crc(CalcCrc(this->body)) {}

/// The complement of the sum of all bytes, each taken as a signed number.
std::int16_t Packet::CalcCrc(const ByteString& body) {
    std::uint32_t sum = 0;
    for (const ByteString::PartBytes& part : body.Parts())
        for (const std::uint8_t byte : part.View())
            sum += static_cast<std::uint32_t>(static_cast<std::int8_t>(byte));
    return static_cast<std::int16_t>(~sum);
}

ByteString Packet::ToByteString() const {
    const auto length = static_cast<std::int64_t>(body.Length());
    return VLong(isOuter ? -length : length).ToByteString() + body + ByteStringHelper::LE::ShortToByteString(crc);
}

Packet Packet::Encode(const PacketCipher& cipher) const {
    return isOuter ? *this : Packet(cipher.Encrypt(ToByteString()), true);
}

std::optional<Packet> Packet::Decode(const PacketCipher& cipher) const {
    if (!isOuter)
        return *this;
    try {
        ByteStringReader reader(cipher.Decrypt(body));
        return PacketReader::ReadPacket(reader);
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

}
