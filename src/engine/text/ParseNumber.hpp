#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// As `std::from_chars`, which the standard library of phones has for whole numbers only.
std::from_chars_result ReadNumber(const char* begin, const char* end, float& number);
std::from_chars_result ReadNumber(const char* begin, const char* end, double& number);
template <std::integral T>
std::from_chars_result ReadNumber(const char* begin, const char* end, T& number) {
    return std::from_chars(begin, end, number);
}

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
    const auto read = ReadNumber(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

template <class T>
T ParseNumber(std::string_view text) {
    if (const std::optional<T> number = TryParseNumber<T>(text))
        return *number;
    throw std::invalid_argument("no number: " + std::string(text));
}
