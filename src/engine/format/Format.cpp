#include "engine/format/Format.hpp"

#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <utility>

namespace {

/// The decimal digits of a number that is not negative.
struct Decimal {
    std::string whole; // without leading zeros
    std::string fraction;

    bool IsZero() const {
        return whole.find_first_not_of('0') == whole.npos && fraction.find_first_not_of('0') == fraction.npos;
    }
};

Decimal DigitsOf(double number) {
    constexpr int SIGNIFICANT = 15; // what a double holds for sure: 0.285 is 0.285, not 0.28499…
    std::array<char, 32> text{};
    std::snprintf(text.data(), text.size(), "%.*e", SIGNIFICANT - 1, number);
    const std::string_view written(text.data());
    const std::size_t e = written.find('e');
    std::string digits(written.substr(0, e));
    std::erase(digits, '.');
    const int point = std::atoi(written.data() + e + 1) + 1;
    if (point <= 0)
        return {"", std::string(static_cast<std::size_t>(-point), '0') + digits};
    const auto split = static_cast<std::size_t>(point);
    if (split >= digits.size())
        return {digits + std::string(split - digits.size(), '0'), ""};
    return {digits.substr(0, split), digits.substr(split)};
}

/// Halves are rounded away from zero.
void RoundTo(Decimal& number, std::size_t decimals) {
    if (number.fraction.size() <= decimals) {
        number.fraction.append(decimals - number.fraction.size(), '0');
        return;
    }
    const bool roundsUp = number.fraction[decimals] >= '5';
    std::string digits = '0' + number.whole + number.fraction.substr(0, decimals);
    for (std::size_t i = digits.size(); roundsUp && i-- > 0;) {
        if (digits[i] != '9') {
            digits[i]++;
            break;
        }
        digits[i] = '0';
    }
    const std::size_t split = digits.size() - decimals;
    number.fraction = digits.substr(split);
    number.whole = digits.substr(0, split);
    number.whole.erase(0, std::min(number.whole.find_first_not_of('0'), number.whole.size()));
}

std::string Group(const std::string& whole, const std::string& separator) {
    std::string grouped;
    for (std::size_t i = 0; i < whole.size(); i++) {
        if (i > 0 && (whole.size() - i) % 3 == 0)
            grouped += separator;
        grouped += whole[i];
    }
    return grouped;
}

std::string PadLeft(std::string text, std::size_t length, char filler) {
    return text.size() >= length ? text : std::string(length - text.size(), filler) + text;
}

/// "#,0.00": zeros stand for digits that are always written, "#" for those that are only when there are any.
std::string FormatCustom(Decimal number, bool isNegative, std::string_view format, const Culture& culture) {
    std::vector<std::string_view> sections;
    for (std::string_view rest = format;;) {
        const std::size_t end = rest.find(';');
        sections.push_back(rest.substr(0, end));
        if (end == rest.npos)
            break;
        rest.remove_prefix(end + 1);
    }
    const auto decimalsOf = [](std::string_view section) {
        const std::size_t point = section.find('.');
        return point == section.npos ? 0 : std::ranges::count_if(section.substr(point), [](char character) {
            return character == '0' || character == '#';
        });
    };
    const bool hasOwnNegative = isNegative && sections.size() > 1 && !sections[1].empty();
    std::string_view section = sections[hasOwnNegative ? 1 : 0];
    if (section.find('%') != section.npos) {
        number.fraction.append(2 - std::min<std::size_t>(number.fraction.size(), 2), '0');
        number.whole += number.fraction.substr(0, 2);
        number.fraction.erase(0, 2);
        number.whole.erase(0, std::min(number.whole.find_first_not_of('0'), number.whole.size()));
    }
    RoundTo(number, static_cast<std::size_t>(decimalsOf(section)));
    const bool isZero = number.IsZero(); // after rounding
    if (isZero)
        section = sections.size() > 2 ? sections[2] : sections[0];

    const std::size_t point = std::min(section.find('.'), section.size());
    const std::string_view wholePattern = section.substr(0, point);
    const auto firstZero = wholePattern.find('0');
    const std::size_t leastDigits =
        firstZero == wholePattern.npos
            ? 0
            : static_cast<std::size_t>(std::ranges::count_if(
                  wholePattern.substr(firstZero), [](char character) { return character == '0' || character == '#'; }));
    std::string whole = PadLeft(number.whole, leastDigits, '0');
    if (wholePattern.find(',') != wholePattern.npos)
        whole = Group(whole, culture.groupSeparator);

    std::string text = isNegative && !hasOwnNegative && !isZero ? "-" : "";
    bool isWholeWritten = false;
    std::size_t decimal = 0;
    for (std::size_t i = 0; i < section.size(); i++) {
        const char character = section[i];
        const bool isDigit = character == '0' || character == '#';
        if (isDigit && i < point && !std::exchange(isWholeWritten, true))
            text += whole;
        else if (isDigit && i > point) {
            const bool isNeeded =
                character == '0' || number.fraction.find_first_not_of('0', decimal) != std::string::npos;
            if (isNeeded && decimal == 0)
                text += culture.decimalPoint;
            if (isNeeded)
                text += number.fraction[decimal];
            decimal++;
        } else if (!isDigit && character != ',' && character != '.')
            text += character;
    }
    return text;
}

std::string FormatDecimal(Decimal number, bool isNegative, std::string_view format, const Culture& culture) {
    const char kind = format.empty() ? 'G' : static_cast<char>(std::toupper(static_cast<unsigned char>(format[0])));
    int precision = -1;
    const char* const end = format.data() + format.size();
    const bool isStandard = format.size() <= 1 || std::from_chars(format.data() + 1, end, precision).ptr == end;
    if (!isStandard || !std::isalpha(static_cast<unsigned char>(kind)))
        return FormatCustom(std::move(number), isNegative, format, culture);

    const auto decimals = [precision](int usual) {
        return static_cast<std::size_t>(precision >= 0 ? precision : usual);
    };
    const auto join = [&](const std::string& whole) {
        const std::string sign = isNegative && !number.IsZero() ? "-" : "";
        const std::string shown = whole.empty() ? "0" : whole;
        return sign + shown + (number.fraction.empty() ? "" : culture.decimalPoint + number.fraction);
    };
    switch (kind) {
    case 'D':
        RoundTo(number, 0);
        return join(PadLeft(number.whole, decimals(0), '0'));
    case 'F':
        RoundTo(number, decimals(2));
        return join(number.whole);
    case 'N':
        RoundTo(number, decimals(2));
        return join(Group(number.whole, culture.groupSeparator));
    case 'P': {
        const std::string zeros(decimals(2), '0');
        return FormatCustom(std::move(number), isNegative, "#,0" + (zeros.empty() ? "" : "." + zeros) + "%", culture);
    }
    case 'G':
        number.fraction.erase(number.fraction.find_last_not_of('0') + 1);
        return join(number.whole);
    default:
        throw std::invalid_argument("unknown number format " + std::string(format));
    }
}

/// Where a placeholder ends, and what it says.
struct Placeholder {
    std::size_t index = 0;
    int width = 0;
    std::string_view format;
    std::size_t length = 0;
};

Placeholder ReadPlaceholder(std::string_view text) {
    const std::size_t end = text.find('}');
    const std::string_view inner = text.substr(1, end - 1);
    Placeholder placeholder{.format = {}, .length = end + 1};
    const char* const last = inner.data() + inner.size();
    auto read = std::from_chars(inner.data(), last, placeholder.index);
    bool isRight = end != text.npos && read.ec == std::errc();
    if (isRight && read.ptr != last && *read.ptr == ',') {
        read = std::from_chars(read.ptr + 1, last, placeholder.width);
        isRight = read.ec == std::errc();
    }
    if (isRight && read.ptr != last && *read.ptr == ':')
        placeholder.format = std::string_view(read.ptr + 1, static_cast<std::size_t>(last - read.ptr) - 1);
    else if (!isRight || read.ptr != last)
        throw std::invalid_argument("malformed placeholder in " + std::string(text));
    return placeholder;
}

std::string Fill(const Placeholder& placeholder, const std::vector<FormatValue>& values, const Culture& culture) {
    if (placeholder.index >= values.size())
        throw std::invalid_argument("no value for placeholder " + std::to_string(placeholder.index));
    std::string text = std::visit(
        [&]<class Value>(const Value& value) -> std::string {
            if constexpr (std::is_same_v<Value, std::string>)
                return value;
            else
                return FormatNumber(value, placeholder.format, culture);
        },
        values[placeholder.index]);
    const std::size_t length = CountUtf16Units(text);
    const auto width = static_cast<std::size_t>(std::abs(placeholder.width));
    const std::string blanks(width > length ? width - length : 0, ' ');
    return placeholder.width < 0 ? text + blanks : blanks + text;
}

}

std::string FormatNumber(double number, std::string_view format, const Culture& culture) {
    if (!std::isfinite(number))
        return std::isnan(number) ? "NaN" : number < 0 ? "-Infinity" : "Infinity";
    return FormatDecimal(DigitsOf(std::abs(number)), number < 0, format, culture);
}

std::string FormatNumber(std::int64_t number, std::string_view format, const Culture& culture) {
    if (!format.empty() && (format[0] == 'X' || format[0] == 'x')) {
        std::array<char, 17> digits{};
        const char* const pattern = format[0] == 'X' ? "%0*llX" : "%0*llx";
        const int width = format.size() > 1 ? std::atoi(std::string(format.substr(1)).c_str()) : 1;
        std::snprintf(digits.data(), digits.size(), pattern, std::min(width, 16),
                      static_cast<unsigned long long>(number));
        return digits.data();
    }
    std::string digits = std::to_string(number);
    const bool isNegative = number < 0;
    if (isNegative)
        digits.erase(0, 1);
    return FormatDecimal({digits == "0" ? "" : digits, ""}, isNegative, format, culture);
}

std::string Format(std::string_view pattern, const std::vector<FormatValue>& values, const Culture& culture) {
    std::string text;
    while (!pattern.empty()) {
        const char character = pattern[0];
        const bool isBrace = character == '{' || character == '}';
        if (isBrace && pattern.size() > 1 && pattern[1] == character) {
            text += character;
            pattern.remove_prefix(2);
        } else if (character == '{') {
            const Placeholder placeholder = ReadPlaceholder(pattern);
            text += Fill(placeholder, values, culture);
            pattern.remove_prefix(placeholder.length);
        } else if (character == '}') {
            throw std::invalid_argument("a brace that was never opened");
        } else {
            text += character;
            pattern.remove_prefix(1);
        }
    }
    return text;
}
