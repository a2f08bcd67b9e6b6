#include "battle/peer/PeerWire.hpp"

#include "engine/records/Bytes.hpp"

namespace {

std::optional<std::uint64_t> TakeFixed(std::string_view& bytes, std::size_t size) {
    if (bytes.size() < size)
        return {};
    const std::uint64_t value = FromBytes(bytes.substr(0, size));
    bytes.remove_prefix(size);
    return value;
}

}

std::optional<std::uint64_t> PeerWire::TakeVarint(std::string_view& bytes) {
    constexpr int BITS = 64, BITS_OF_BYTE = 7;
    std::uint64_t value = 0;
    for (int shift = 0; shift < BITS && !bytes.empty(); shift += BITS_OF_BYTE) {
        const auto byte = static_cast<unsigned char>(bytes.front());
        bytes.remove_prefix(1);
        value |= std::uint64_t(byte & 0x7F) << shift;
        if (byte < 0x80)
            return value;
    }
    return {};
}

void PeerWire::AddVarint(std::string& bytes, std::uint64_t value) {
    for (; value >= 0x80; value >>= 7)
        bytes += char(value | 0x80);
    bytes += char(value);
}

std::optional<PeerWire::Entry> PeerWire::Take(std::string_view& bytes) {
    const auto tag = TakeVarint(bytes);
    if (!tag || *tag < 8)
        return {};
    Entry entry{.number = *tag >> 3, .kind = Kind(*tag & 7)};
    std::optional<std::uint64_t> value;
    switch (entry.kind) {
    case Kind::Varint:
        value = TakeVarint(bytes);
        break;
    case Kind::Fixed64:
        value = TakeFixed(bytes, 8);
        break;
    case Kind::Fixed32:
        value = TakeFixed(bytes, 4);
        break;
    case Kind::Bytes:
        value = TakeVarint(bytes);
        if (!value || *value > bytes.size())
            return {};
        entry.bytes = bytes.substr(0, *value);
        bytes.remove_prefix(*value);
        break;
    default:
        return {};
    }
    if (!value)
        return {};
    entry.value = *value;
    return entry;
}
