/*
 * Writes numbers by standard formats such as "N2" or by patterns such as "#,0.00", and fills texts
 * that have placeholders such as "{0,8:F2}". Except for hexadecimal, finite numbers first become a
 * Decimal, digits as text without a sign, so that rounding, grouping and scaling work on
 * characters and add no binary error. FormatDecimal then writes the standard formats itself or
 * hands a pattern to FormatCustom. Format copies plain text and passes each placeholder to Fill,
 * which sends numbers through the same FormatNumber.
 */
#include "engine/format/Format.hpp"

#include "engine/text/Ascii.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <stdexcept>
#include <utility>

namespace {

/// The decimal digits of a number that is not negative.
struct Decimal {
    std::string whole; // without leading zeros
    std::string fraction;

    // Looks at the digits rather than for empty strings, since a floating-point zero comes as "0"
    // with a fraction of zeros.
    bool IsZero() const {
        return whole.find_first_not_of('0') == whole.npos && fraction.find_first_not_of('0') == fraction.npos;
    }
};

/// With the digits that the type holds for sure: 0.285 is 0.285, not 0.28499…
template <std::floating_point T>
Decimal DigitsOf(T number) {
    constexpr int SIGNIFICANT = std::same_as<T, float> ? 7 : 15;
    std::array<char, 32> text{};
    const char* const end =
        std::to_chars(text.data(), text.data() + text.size(), number, std::chars_format::scientific, SIGNIFICANT - 1)
            .ptr;
    const std::string_view written(text.data(), static_cast<std::size_t>(end - text.data()));
    const std::size_t e = written.find('e');
    std::string digits(written.substr(0, e));
    std::erase(digits, '.');
    // Scientific form has one digit before its point, hence the + 1. 1234.5 is written 1.2345e+03,
    // with zeros behind, so four digits are whole; 0.0285 has e-02, so point is -1 and one zero
    // goes before the digits.
    const int point = ParseNumber<int>(written.substr(e + 1)) + 1;
    if (point <= 0)
        return {"", std::string(static_cast<std::size_t>(-point), '0') + digits};
    const auto split = static_cast<std::size_t>(point);
    if (split >= digits.size())
        return {digits + std::string(split - digits.size(), '0'), ""};
    return {digits.substr(0, split), digits.substr(split)};
}

/// Halves are rounded away from zero.
void RoundTo(Decimal& number, std::size_t decimals) {
    // Either way the fraction ends up with exactly this many digits, which WriteSection relies on
    // when it indexes them.
    if (number.fraction.size() <= decimals) {
        number.fraction.append(decimals - number.fraction.size(), '0');
        return;
    }
    const bool roundsUp = number.fraction[decimals] >= '5';
    // The zero in front takes the last carry: 9.99 to one decimal is "099", becomes "100" and
    // splits into 10 and 0. Leading zeros go at the end, so a whole part of zero is empty.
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
        // Counts the digits still to come: 1234567 gets separators before 2 and 5. The first digit
        // never gets one, so 123 stays as it is.
        if (i > 0 && (whole.size() - i) % 3 == 0)
            grouped += separator;
        grouped += whole[i];
    }
    return grouped;
}

std::string PadLeft(std::string text, std::size_t length, char filler) {
    return text.size() >= length ? text : std::string(length - text.size(), filler) + text;
}

/// Of a pattern such as "#,0.00": zeros stand for digits that are always written, "#" for those that are only when
/// there are any.
struct Section {
    std::string_view text;
    std::size_t point;
    std::size_t leastWhole, decimals;

    explicit Section(std::string_view text) : text(text), point(std::min(text.find('.'), text.size())) {
        const std::string_view whole = text.substr(0, point);
        // Counts from the first zero on, with any "#" behind it: "#,##0" asks for one digit,
        // "0,000" for four.
        leastWhole = CountDigits(whole.substr(std::min(whole.find('0'), whole.size())));
        decimals = CountDigits(text.substr(point));
    }

    bool IsGrouped() const { return text.substr(0, point).find(',') != text.npos; }
    bool IsPercent() const { return text.find('%') != text.npos; }
    static bool IsDigit(char character) { return character == '0' || character == '#'; }
    static std::size_t CountDigits(std::string_view text) {
        return static_cast<std::size_t>(std::ranges::count_if(text, IsDigit));
    }
};

// Needs a number already rounded to the decimals of this section. By "#,0.00", 1234.50 gives
// "1,234" at the "#", nothing at the first "0", then ".5" and "0".
std::string WriteSection(const Section& section, const Decimal& number, const Culture& culture) {
    std::string whole = PadLeft(number.whole, section.leastWhole, '0');
    if (section.IsGrouped())
        whole = Group(whole, culture.groupSeparator);
    const std::size_t lastDecimal = number.fraction.find_last_not_of('0');
    std::string text;
    std::size_t decimal = 0;
    for (std::size_t i = 0; i < section.text.size(); i++) {
        const char character = section.text[i];
        if (!Section::IsDigit(character)) {
            if (character != ',' && character != '.')
                text += character;
        } else if (i < section.point) {
            // The first digit sign writes the entire whole part and empties it for the others, so
            // a number longer than its pattern loses nothing.
            text += std::exchange(whole, "");
        } else {
            // A "#" writes up to the last decimal that is not zero: "0.##" shows 1.50 as 1.5, but
            // keeps the inner zero of 1.05.
            const bool isNeeded = character == '0' || (lastDecimal != std::string::npos && decimal <= lastDecimal);
            if (isNeeded)
                text += (decimal == 0 ? culture.decimalPoint : "") + number.fraction[decimal];
            decimal++;
        }
    }
    return text;
}

// Moves digits instead of calculating: 0.285 becomes 28.5, and 0.05 becomes "05", then 5.
void MultiplyByHundred(Decimal& number) {
    number.fraction.append(2 - std::min<std::size_t>(number.fraction.size(), 2), '0');
    number.whole += number.fraction.substr(0, 2);
    number.fraction.erase(0, 2);
    number.whole.erase(0, std::min(number.whole.find_first_not_of('0'), number.whole.size()));
}

/// Up to three sections, for positive numbers, negative ones and zero. The first one also serves for those that are
/// absent or empty.
std::string FormatCustom(Decimal number, bool isNegative, std::string_view format, const Culture& culture) {
    std::array<std::string_view, 3> texts;
    // Once the format is used up, the remaining views are empty and count as absent sections.
    for (std::string_view& text : texts) {
        text = format.substr(0, format.find(';'));
        format.remove_prefix(std::min(text.size() + 1, format.size()));
    }
    const Section positive(texts[0]);
    // A negative section brings its own sign: "0;(0)" writes -5 as (5), while "0" alone gives -5.
    const bool hasOwnNegative = isNegative && !texts[1].empty();
    const Section section = hasOwnNegative ? Section(texts[1]) : positive;
    // Has to come before rounding, or 0.285 in "0%" would be rounded to 0 instead of giving 29%.
    if (section.IsPercent())
        MultiplyByHundred(number);
    RoundTo(number, section.decimals);
    // Asked after rounding, so -0.004 in "0.00" counts as zero and gets no minus.
    if (!number.IsZero())
        return (isNegative && !hasOwnNegative ? "-" : "") + WriteSection(section, number, culture);
    const Section zero = texts[2].empty() ? positive : Section(texts[2]);
    // The zero section may have more decimals than the one used so far, and WriteSection needs a
    // digit for each.
    RoundTo(number, zero.decimals);
    return WriteSection(zero, number, culture);
}

std::string FormatDecimal(Decimal number, bool isNegative, std::string_view format, const Culture& culture) {
    const char kind = format.empty() ? 'G' : static_cast<char>(std::toupper(static_cast<unsigned char>(format[0])));
    int precision = -1;
    const char* const end = format.data() + format.size();
    // A standard format is a letter, alone or with a number. The pattern "00" also reads as one
    // character and a number, so the letter is tested as well.
    const bool isStandard = format.size() <= 1 || std::from_chars(format.data() + 1, end, precision).ptr == end;
    if (!isStandard || !std::isalpha(static_cast<unsigned char>(kind)))
        return FormatCustom(std::move(number), isNegative, format, culture);

    const auto decimals = [precision](int usual) {
        return static_cast<std::size_t>(precision >= 0 ? precision : usual);
    };
    // Reads number when it is called, after the case has rounded it: -0.001 in "F2" is 0.00
    // without a minus. An empty whole part shows as 0.
    const auto join = [&](const std::string& whole) {
        const std::string sign = isNegative && !number.IsZero() ? "-" : "";
        const std::string shown = whole.empty() ? "0" : whole;
        return sign + shown + (number.fraction.empty() ? "" : culture.decimalPoint + number.fraction);
    };
    switch (kind) {
    case 'D':
        RoundTo(number, 0);
        // Here the precision is the least count of whole digits: -5 in "D2" is -05.
        return join(PadLeft(number.whole, decimals(0), '0'));
    case 'F':
        RoundTo(number, decimals(2));
        return join(number.whole);
    case 'N':
        RoundTo(number, decimals(2));
        return join(Group(number.whole, culture.groupSeparator));
    case 'P': {
        const std::string zeros(decimals(2), '0');
        // Goes on as a pattern, "#,0.00%" when no precision is given, so that FormatCustom does
        // the scaling and the sign.
        return FormatCustom(std::move(number), isNegative, "#,0" + (zeros.empty() ? "" : "." + zeros) + "%", culture);
    }
    case 'G':
        number.fraction.erase(number.fraction.find_last_not_of('0') + 1);
        return join(number.whole);
    default:
        throw std::invalid_argument("unknown number format " + std::string(format));
    }
}

std::string FormatHexadecimal(std::uint64_t number, std::string_view format) {
    // Enough for 64 bits; -1 arrives as its two's complement and fills all sixteen.
    std::array<char, 16> digits{};
    char* const end = std::to_chars(digits.data(), digits.data() + digits.size(), number, 16).ptr;
    std::string text(digits.data(), end);
    if (format[0] == 'X')
        text = ToUpper(text);
    return PadLeft(text, format.size() > 1 ? ParseNumber<std::size_t>(format.substr(1)) : 0, '0');
}

template <std::floating_point T>
std::string FormatFloating(T number, std::string_view format, const Culture& culture) {
    if (!std::isfinite(number))
        return std::isnan(number) ? "NaN" : number < 0 ? "-Infinity" : "Infinity";
    return FormatDecimal(DigitsOf(std::abs(number)), number < 0, format, culture);
}

/// Where a placeholder ends, and what it says.
struct Placeholder {
    std::size_t index = 0;
    int width = 0;
    std::string_view format;
    // With both braces, so that Format can step over it.
    std::size_t length = 0;
};

Placeholder ReadPlaceholder(std::string_view text) {
    // The first closing brace ends it, so a format can't contain one. "{0,-8:F2}" gives index 0,
    // width -8, format "F2" and length 9. Without a closing brace isRight is false, and it throws
    // before the length is used.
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
    // The test keeps the unsigned difference from wrapping; a text longer than its width is not
    // cut.
    const std::string blanks(width > length ? width - length : 0, ' ');
    return placeholder.width < 0 ? text + blanks : blanks + text;
}

}

std::string FormatNumber(double number, std::string_view format, const Culture& culture) {
    return FormatFloating(number, format, culture);
}

// Not passed on as a double, which would show 0.1f as 0.100000001490116.
std::string FormatNumber(float number, std::string_view format, const Culture& culture) {
    return FormatFloating(number, format, culture);
}

std::string FormatNumber(std::int64_t number, std::string_view format, const Culture& culture) {
    if (format.starts_with('X') || format.starts_with('x'))
        return FormatHexadecimal(static_cast<std::uint64_t>(number), format);
    std::string digits = std::to_string(number);
    const bool isNegative = number < 0;
    // The sign is taken off the text, not the number, as the smallest int64 has no positive
    // counterpart.
    if (isNegative)
        digits.erase(0, 1);
    return FormatDecimal({digits == "0" ? "" : digits, ""}, isNegative, format, culture);
}

std::string Format(std::string_view pattern, const std::vector<FormatValue>& values, const Culture& culture) {
    std::string text;
    while (!pattern.empty()) {
        const char character = pattern[0];
        const bool isBrace = character == '{' || character == '}';
        // Doubled braces are tested first, or "{{0}}" would be taken for a placeholder; it gives
        // "{0}".
        if (isBrace && pattern.size() > 1 && pattern[1] == character) {
            text += character;
            pattern.remove_prefix(2);
        } else if (character == '{') {
            const Placeholder placeholder = ReadPlaceholder(pattern);
            // Goes to the output only, so braces within a value are never read as placeholders.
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
