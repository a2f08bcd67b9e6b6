#pragma once

#include "protocol/runtime/ByteOrder.hpp"

#include <algorithm>
#include <utility>

namespace Quillet::Runtime {

/// Reads a byte string from its first byte on. Running out of bytes throws std::out_of_range and leaves the position
/// where it was: whoever reads from a connection takes that as the sign to wait for more.
class ByteStringReader {
public:
    explicit ByteStringReader(ByteString bytes);

    /// What is left to read.
    std::size_t Length() const { return static_cast<std::size_t>(end - position); }

    std::uint8_t ReadByte() { return *Take(1); }
    std::int16_t ReadShortLE() { return ReadLE<std::int16_t>(); }
    std::int32_t ReadIntLE() { return ReadLE<std::int32_t>(); }
    std::int64_t ReadLongLE() { return ReadLE<std::int64_t>(); }
    std::int16_t ReadShortBE() { return LoadBE<std::int16_t>(Take(sizeof(std::int16_t))); }
    std::int32_t ReadIntBE() { return LoadBE<std::int32_t>(Take(sizeof(std::int32_t))); }
    std::int64_t ReadLongBE() { return LoadBE<std::int64_t>(Take(sizeof(std::int64_t))); }

    template <std::integral T>
    T ReadLE() {
        return LoadLE<T>(Take(sizeof(T)));
    }

    Bytes ReadBytes(std::size_t count) {
        const std::uint8_t* const bytes = Take(count);
        return Bytes(bytes, bytes + count);
    }

    /// The next bytes, where they lie. They live as long as the reader.
    const std::uint8_t* Take(std::size_t count) {
        if (count > Length())
            ThrowOutOfBytes();
        return std::exchange(position, position + count);
    }

    /// Not beyond either end.
    void Skip(std::size_t count) { position += std::min(count, Length()); }
    void Rewind(std::size_t count) { position -= std::min(count, Position()); }
    std::size_t Position() const { return static_cast<std::size_t>(position - begin); }

private:
    [[noreturn]] static void ThrowOutOfBytes();

    ByteString bytes; // in one piece
    const std::uint8_t* begin;
    const std::uint8_t* end;
    const std::uint8_t* position;
};

}
