#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Quillet::Runtime {

using Bytes = std::vector<std::uint8_t>;

/// A sequence of bytes that is built by joining pieces without copying them. The pieces are never written again, so
/// that byte strings on several threads may share them.
class ByteString {
public:
    /// A view onto shared bytes, which it keeps alive.
    class PartBytes {
    public:
        PartBytes(Bytes bytes);
        /// Throws std::out_of_range when the range leaves the part.
        PartBytes(const PartBytes& part, std::size_t begin, std::size_t length);

        std::size_t Length() const { return view.size(); }
        std::span<const std::uint8_t> View() const { return view; }

    private:
        std::shared_ptr<const Bytes> owner;
        std::span<const std::uint8_t> view;
    };

    ByteString() = default;
    ByteString(Bytes bytes) { Add(std::move(bytes)); }

    std::size_t Length() const { return length; }
    const std::vector<PartBytes>& Parts() const { return parts; }

    ByteString& Add(Bytes bytes) { return Add(PartBytes(std::move(bytes))); }
    ByteString& Add(const ByteString& other);
    ByteString& Add(PartBytes part);
    friend ByteString operator+(ByteString left, const ByteString& right) { return std::move(left.Add(right)); }

    /// Each throws std::out_of_range past the end.
    std::uint8_t operator[](std::size_t index) const;
    Bytes GetBytes(std::size_t begin, std::size_t end) const;

    /// Without the first bytes; empty when there are no more.
    ByteString Drop(std::size_t count) const;
    Bytes ToArray() const { return GetBytes(0, length); }
    std::string ToString() const;

    /// By content, whatever the division into parts.
    friend bool operator==(const ByteString& left, const ByteString& right);

private:
    std::vector<PartBytes> parts; // none of them empty
    std::size_t length = 0;
};

}
