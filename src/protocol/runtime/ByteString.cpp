#include "protocol/runtime/ByteString.hpp"

#include "engine/text/AddPart.hpp"

#include <algorithm>
#include <stdexcept>

namespace Quillet::Runtime {

ByteString::PartBytes::PartBytes(Bytes bytes) : owner(std::make_shared<const Bytes>(std::move(bytes))), view(*owner) {}

ByteString::PartBytes::PartBytes(const PartBytes& part, std::size_t begin, std::size_t length) : owner(part.owner) {
    if (begin > part.Length() || length > part.Length() - begin)
        throw std::out_of_range("range beyond the part");
    view = part.view.subspan(begin, length);
}

ByteString& ByteString::Add(const ByteString& other) {
    const std::vector<PartBytes> added = other.parts; // the other one may be this one
    length += other.length;
    parts.insert(parts.end(), added.begin(), added.end());
    return *this;
}

ByteString& ByteString::Add(PartBytes part) {
    length += part.Length();
    if (part.Length() > 0)
        parts.push_back(std::move(part));
    return *this;
}

std::uint8_t ByteString::operator[](std::size_t index) const {
    for (const PartBytes& part : parts) {
        if (index < part.Length())
            return part.View()[index];
        index -= part.Length();
    }
    throw std::out_of_range("index beyond the byte string");
}

Bytes ByteString::GetBytes(std::size_t begin, std::size_t end) const {
    if (begin > end || end > length)
        throw std::out_of_range("range beyond the byte string");
    Bytes bytes;
    bytes.reserve(end - begin);
    std::size_t partBegin = 0;
    for (const PartBytes& part : parts) {
        const std::size_t partEnd = partBegin + part.Length();
        const std::size_t from = std::clamp(begin, partBegin, partEnd);
        const std::size_t to = std::clamp(end, partBegin, partEnd);
        const auto piece = part.View().subspan(from - partBegin, to - from);
        bytes.insert(bytes.end(), piece.begin(), piece.end());
        partBegin = partEnd;
    }
    return bytes;
}

ByteString ByteString::Drop(std::size_t count) const {
    ByteString rest;
    for (const PartBytes& part : parts) {
        const std::size_t dropped = std::min(count, part.Length());
        rest.Add(PartBytes(part, dropped, part.Length() - dropped));
        count -= dropped;
    }
    return rest;
}

std::string ByteString::ToString() const {
    std::string text;
    for (const std::uint8_t byte : ToArray())
        AddPart(text, ", ", std::to_string(byte));
    return "ByteString(" + text + ")";
}

bool operator==(const ByteString& left, const ByteString& right) {
    return left.length == right.length && left.ToArray() == right.ToArray();
}

}
