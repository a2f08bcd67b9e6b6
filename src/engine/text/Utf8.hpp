#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// The first character of a text that is not empty. What is not valid reads as U+FFFD.
struct Utf8Character {
    char32_t codePoint;
    std::size_t length; // in bytes
    bool isValid;
};
Utf8Character FirstCharacter(std::string_view text);

/// U+FFFD for what is no character.
std::string ToUtf8(char32_t codePoint);

/// Texts as some files hold them. What is not valid reads as U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view units);

/// Lengths of texts are counted in UTF-16 units wherever players, servers or files see them.
std::size_t CountUtf16Units(std::string_view text);

/// The first UTF-16 units of a text. Where the cut splits a pair, the half that is left becomes U+FFFD.
std::string CutToUtf16Units(std::string_view text, std::size_t limit);

/// U+FFFD in place of what is not valid UTF-8.
std::string ReplaceInvalidUtf8(std::string_view bytes);
