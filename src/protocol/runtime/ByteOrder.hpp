#pragma once

#include "protocol/runtime/ByteString.hpp"

#include <bit>
#include <concepts>
#include <cstring>

namespace Quillet::Runtime {

static_assert(std::endian::native == std::endian::little, "the protocol's order is that of all processors in use");

/// Least significant byte first.
template <std::integral T>
T LoadLE(const std::uint8_t* bytes) {
    T value;
    std::memcpy(&value, bytes, sizeof value);
    return value;
}

template <std::integral T>
void StoreLE(std::uint8_t* bytes, T value) {
    std::memcpy(bytes, &value, sizeof value);
}

/// Most significant byte first.
template <std::integral T>
T LoadBE(const std::uint8_t* bytes) {
    std::make_unsigned_t<T> value = 0;
    for (std::size_t i = 0; i < sizeof value; i++)
        value = static_cast<std::make_unsigned_t<T>>(value << 8 | bytes[i]);
    return static_cast<T>(value);
}

/// Single numbers as byte strings.
namespace ByteStringHelper {

inline ByteString ByteToByteString(std::uint8_t value) {
    return Bytes{value};
}

namespace LE {

template <std::integral T>
ByteString ToByteString(T value) {
    Bytes bytes(sizeof value);
    StoreLE(bytes.data(), value);
    return bytes;
}

inline ByteString ShortToByteString(std::int16_t value) {
    return ToByteString(value);
}
inline ByteString IntToByteString(std::int32_t value) {
    return ToByteString(value);
}
inline ByteString LongToByteString(std::int64_t value) {
    return ToByteString(value);
}

}

namespace BE {

template <std::integral T>
ByteString ToByteString(T value) {
    Bytes bytes(sizeof value);
    StoreLE(bytes.data(), value);
    return Bytes(bytes.rbegin(), bytes.rend());
}

inline ByteString ShortToByteString(std::int16_t value) {
    return ToByteString(value);
}
inline ByteString IntToByteString(std::int32_t value) {
    return ToByteString(value);
}
inline ByteString LongToByteString(std::int64_t value) {
    return ToByteString(value);
}

}

}

}
