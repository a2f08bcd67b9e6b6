#include "protocol/runtime/Wire.hpp"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace Quillet::Runtime {

Bytes WireWriter::Take() {
    bytes.resize(length);
    length = 0;
    return std::move(bytes);
}

void WireWriter::Grow(std::size_t count) {
    constexpr std::size_t FIRST_SIZE = 256;
    bytes.resize(std::max({FIRST_SIZE, bytes.size() * 2, length + count}));
}

void WireWriter::WriteCount(std::size_t count) {
    length += VLong::Write(Reserve(VLong::MAX_LENGTH), static_cast<std::int64_t>(count));
}

void WireWriter::WriteText(std::string_view text, std::size_t limit) {
    std::string cut;
    if (text.size() > limit) { // else it can't have more units than allowed
        cut = CutToUtf16Units(text, limit);
        text = cut;
    }
    WriteCount(text.size());
    std::copy(text.begin(), text.end(), Reserve(text.size()));
    length += text.size();
}

std::size_t WireReader::ReadCount(std::size_t elementSize) {
    const std::int64_t count = VLong::Read(reader);
    if (count <= 0)
        return 0;
    if (static_cast<std::uint64_t>(count) > reader.Length() / elementSize)
        throw std::out_of_range("a list of " + std::to_string(count) + " in " + std::to_string(reader.Length()) +
                                " bytes");
    return static_cast<std::size_t>(count);
}

std::string WireReader::ReadText(std::size_t limit) {
    const std::int64_t count = VLong::Read(reader);
    if (count < 0)
        throw std::out_of_range("a text of negative length");
    const auto length = static_cast<std::size_t>(count);
    const std::string_view bytes(reinterpret_cast<const char*>(reader.Take(length)), length);
    std::string text = ReplaceInvalidUtf8(bytes);
    return text.size() <= limit ? text : CutToUtf16Units(text, limit);
}

}
