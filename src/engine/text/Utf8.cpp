#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <cstdint>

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

constexpr std::uint8_t BitsOf(char continuation) {
    return static_cast<std::uint8_t>(continuation) & 0x3F;
}

std::size_t UnitsOf(char32_t codePoint) {
    return codePoint > 0xFFFF ? 2 : 1;
}

bool IsAscii(std::string_view text) {
    return std::ranges::all_of(text, [](char character) { return static_cast<std::uint8_t>(character) < 0x80; });
}

}

/// Bytes that begin a character but don't end it count as one invalid character together.
Utf8Character FirstCharacter(std::string_view text) {
    constexpr char32_t REPLACEMENT_POINT = 0xFFFD;
    const Lead lead = LeadOf(static_cast<std::uint8_t>(text[0]));
    std::size_t length = 1;
    char32_t codePoint = static_cast<std::uint8_t>(text[0]) & (lead.length > 1 ? 0x7F >> lead.length : 0x7F);
    while (length < lead.length && length < text.size()) {
        const auto byte = static_cast<std::uint8_t>(text[length]);
        const bool isSecond = length == 1;
        if (byte < (isSecond ? lead.secondMin : 0x80) || byte > (isSecond ? lead.secondMax : 0xBF))
            break;
        codePoint = codePoint << 6 | BitsOf(text[length]);
        length++;
    }
    const bool isValid = length == lead.length;
    return {isValid ? codePoint : REPLACEMENT_POINT, length, isValid};
}

std::string ToUtf8(char32_t codePoint) {
    const bool isSurrogate = codePoint >> 11 == 0x1B;
    if (isSurrogate || codePoint > 0x10FFFF)
        codePoint = 0xFFFD;
    if (codePoint < 0x80)
        return {static_cast<char>(codePoint)};
    const int continuations = codePoint < 0x800 ? 1 : codePoint < 0x10000 ? 2 : 3;
    std::string text{static_cast<char>(0xFF00 >> (continuations + 1) | codePoint >> 6 * continuations)};
    for (int i = continuations; i-- > 0;)
        text += static_cast<char>(0x80 | (codePoint >> 6 * i & 0x3F));
    return text;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    while (!text.empty()) {
        const Utf8Character character = FirstCharacter(text);
        const char32_t above = character.codePoint - 0x10000;
        if (UnitsOf(character.codePoint) == 1)
            units += static_cast<char16_t>(character.codePoint);
        else
            units += {static_cast<char16_t>(0xD800 | above >> 10), static_cast<char16_t>(0xDC00 | (above & 0x3FF))};
        text.remove_prefix(character.length);
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::string text;
    for (std::size_t i = 0; i < units.size(); i++) {
        const bool isPair = units[i] >> 10 == 0x36 && i + 1 < units.size() && units[i + 1] >> 10 == 0x37;
        text += ToUtf8(isPair ? 0x10000 + (char32_t(units[i] & 0x3FF) << 10 | (units[i + 1] & 0x3FF)) : units[i]);
        i += isPair ? 1 : 0;
    }
    return text;
}

std::size_t CountUtf16Units(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) {
        const Utf8Character character = FirstCharacter(text);
        units += UnitsOf(character.codePoint);
        text.remove_prefix(character.length);
    }
    return units;
}

std::string CutToUtf16Units(std::string_view text, std::size_t limit) {
    if (text.size() <= limit)
        return std::string(text); // no character has more units than bytes
    std::size_t units = 0, end = 0;
    while (end < text.size() && units < limit) {
        const Utf8Character character = FirstCharacter(text.substr(end));
        const std::size_t width = UnitsOf(character.codePoint);
        if (units + width > limit)
            return std::string(text.substr(0, end)) + std::string(REPLACEMENT);
        units += width;
        end += character.length;
    }
    return std::string(text.substr(0, end));
}

std::string ReplaceInvalidUtf8(std::string_view bytes) {
    if (IsAscii(bytes))
        return std::string(bytes);
    std::string text;
    while (!bytes.empty()) {
        const Utf8Character character = FirstCharacter(bytes);
        text += character.isValid ? bytes.substr(0, character.length) : REPLACEMENT;
        bytes.remove_prefix(character.length);
    }
    return text;
}
