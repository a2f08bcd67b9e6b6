#include "protocol/runtime/Utf8.hpp"

#include <algorithm>
#include <cstdint>

namespace Quillet::Runtime {

namespace {

constexpr std::string_view REPLACEMENT = "\xEF\xBF\xBD";

/// What a first byte promises; a length of 0 when it can't be one.
struct Lead {
    std::size_t length = 0;
    std::uint8_t secondMin = 0x80, secondMax = 0xBF; // narrower where the full range would allow overlong forms,
                                                     // surrogate halves or values beyond U+10FFFF
};

Lead LeadOf(std::uint8_t byte) {
    if (byte < 0x80)
        return {1};
    if (byte >= 0xC2 && byte <= 0xDF)
        return {2};
    if (byte >= 0xE0 && byte <= 0xEF)
        return {3, std::uint8_t(byte == 0xE0 ? 0xA0 : 0x80), std::uint8_t(byte == 0xED ? 0x9F : 0xBF)};
    if (byte >= 0xF0 && byte <= 0xF4)
        return {4, std::uint8_t(byte == 0xF0 ? 0x90 : 0x80), std::uint8_t(byte == 0xF4 ? 0x8F : 0xBF)};
    return {};
}

/// The bytes at the start that belong together: a whole character, or the valid beginning of a broken one.
struct Sequence {
    std::size_t length;
    bool isValid;
};

Sequence FirstSequence(std::string_view text) {
    const Lead lead = LeadOf(static_cast<std::uint8_t>(text[0]));
    std::size_t length = 1;
    while (length < lead.length && length < text.size()) {
        const auto byte = static_cast<std::uint8_t>(text[length]);
        const bool isSecond = length == 1;
        if (byte < (isSecond ? lead.secondMin : 0x80) || byte > (isSecond ? lead.secondMax : 0xBF))
            break;
        length++;
    }
    return {length, length == lead.length};
}

bool IsAscii(std::string_view text) {
    return std::ranges::all_of(text, [](char character) { return static_cast<std::uint8_t>(character) < 0x80; });
}

}

std::string CutToUtf16Units(std::string_view text, std::size_t limit) {
    if (text.size() <= limit)
        return std::string(text); // no character has more units than bytes
    std::size_t units = 0, end = 0;
    while (end < text.size() && units < limit) {
        const std::size_t length = FirstSequence(text.substr(end)).length;
        const std::size_t width = length == 4 ? 2 : 1;
        if (units + width > limit)
            return std::string(text.substr(0, end)) + std::string(REPLACEMENT);
        units += width;
        end += length;
    }
    return std::string(text.substr(0, end));
}

std::string ReplaceInvalidUtf8(std::string_view bytes) {
    if (IsAscii(bytes))
        return std::string(bytes);
    std::string text;
    while (!bytes.empty()) {
        const Sequence sequence = FirstSequence(bytes);
        text += sequence.isValid ? bytes.substr(0, sequence.length) : REPLACEMENT;
        bytes.remove_prefix(sequence.length);
    }
    return text;
}

}
