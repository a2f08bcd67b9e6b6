#pragma once

#include <charconv>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// The number that the whole text is, in decimals, with blanks around it; nothing when it is none or does not fit. The
/// same in every language.
template <class T>
std::optional<T> TryParseNumber(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(BLANKS) + 1));
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    T number{};
    const char* const end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

template <class T>
T ParseNumber(std::string_view text) {
    if (const std::optional<T> number = TryParseNumber<T>(text))
        return *number;
    throw std::invalid_argument("no number: " + std::string(text));
}
