#pragma once

#include "protocol/runtime/ByteStringReader.hpp"

namespace Quillet::Runtime {

/// A signed integer of 1 to 10 bytes: lengths and counts are written so. The last byte is the one with bit 7 set.
class VLong {
public:
    static constexpr std::size_t MAX_LENGTH = 10;

    explicit VLong(std::int64_t value) : value(value) {}
    explicit VLong(ByteStringReader& reader) : value(Read(reader)) {}

    std::int64_t V() const { return value; }
    ByteString ToByteString() const;

    /// Returns the number of bytes written, at most MAX_LENGTH.
    static std::size_t Write(std::uint8_t* bytes, std::int64_t value);
    static std::int64_t Read(ByteStringReader& reader);

private:
    std::int64_t value;
};

}
