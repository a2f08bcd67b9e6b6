#include "protocol/runtime/VLong.hpp"

namespace Quillet::Runtime {

namespace {

constexpr std::uint8_t LAST = 0x80;
constexpr std::uint8_t NEGATIVE = 0x40; // in the first byte
constexpr std::uint8_t FIRST_BITS = 0x3F;
constexpr std::uint8_t BITS = 0x7F;

}

ByteString VLong::ToByteString() const {
    Bytes bytes(MAX_LENGTH);
    bytes.resize(Write(bytes.data(), value));
    return bytes;
}

std::size_t VLong::Write(std::uint8_t* bytes, std::int64_t value) {
    const bool isNegative = value < 0;
    std::uint64_t rest = static_cast<std::uint64_t>(isNegative ? ~value : value);
    bytes[0] = static_cast<std::uint8_t>((isNegative ? NEGATIVE : 0) | (rest & FIRST_BITS));
    std::size_t length = 1;
    for (rest >>= 6; rest > 0; rest >>= 7)
        bytes[length++] = static_cast<std::uint8_t>(rest & BITS);
    bytes[length - 1] |= LAST;
    return length;
}

std::int64_t VLong::Read(ByteStringReader& reader) {
    std::uint8_t byte = reader.ReadByte();
    const std::uint64_t signMask = byte & NEGATIVE ? ~std::uint64_t(0) : 0;
    std::uint64_t value = byte & FIRST_BITS;
    for (std::size_t i = 1; i < MAX_LENGTH && !(byte & LAST); i++) {
        byte = reader.ReadByte();
        value |= static_cast<std::uint64_t>(byte & BITS) << (7 * i - 1);
    }
    return static_cast<std::int64_t>(value ^ signMask);
}

}
