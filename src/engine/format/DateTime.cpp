/*
 * Turns dates into text and back, and lengths of time into text, by arithmetic on ticks counted
 * from the first day of the year 1. Parse takes a text apart from front to back through a
 * DateReader, lets Of check the date, then adds the time and takes the offset into account. Sums
 * are held within the years 1 to 9999 by operator+. GetParts goes from ticks back to the calendar,
 * and ToString fills a pattern from these parts.
 */
#include "engine/format/DateTime.hpp"

#include "engine/format/Format.hpp"
#include "engine/text/ParseNumber.hpp"

#include <chrono>
#include <stdexcept>

namespace {

using std::chrono::sys_days;

constexpr sys_days FIRST_DAY{std::chrono::year{1} / 1 / 1};

// The first tick that is too late: midnight after the last day of 9999.
constexpr std::int64_t END = (sys_days(std::chrono::year{10'000} / 1 / 1) - FIRST_DAY).count() * TimeSpan::DAY;

// Fills up with zeros but never cuts: 5 at length 2 is "05", 123 stays "123".
std::string Padded(std::int64_t value, std::size_t length) {
    return FormatNumber(value, "D" + std::to_string(length));
}

/// Takes a text apart from its front.
class DateReader {
public:
    explicit DateReader(std::string_view text) : whole(text), rest(text) {}

    // Takes one character at most; when it is none of these nothing moves, so callers can try one
    // thing after another.
    bool Skip(std::string_view anyOf) {
        const bool isThere = !rest.empty() && anyOf.find(rest.front()) != anyOf.npos;
        rest.remove_prefix(isThere ? 1 : 0);
        return isThere;
    }
    void Expect(std::string_view anyOf) {
        if (!Skip(anyOf))
            Fail();
    }
    std::string_view Digits() {
        const std::string_view digits = rest.substr(0, rest.find_first_not_of("0123456789"));
        rest.remove_prefix(digits.size());
        return digits;
    }
    int Number() {
        const std::optional<int> number = TryParseNumber<int>(Digits());
        return number ? *number : Fail();
    }
    bool IsAtEnd() const { return rest.empty(); }
    // Never returns; the int is there so that Number can use it in its conditional expression.
    [[noreturn]] int Fail() const { throw std::invalid_argument("no date: " + std::string(whole)); }

private:
    std::string_view whole, rest;
};

TimeSpan ReadTime(DateReader& reader) {
    const int hour = reader.Number();
    reader.Expect(":");
    const int minute = reader.Number();
    const int second = reader.Skip(":") ? reader.Number() : 0;
    std::string fraction(reader.Skip(".") ? reader.Digits() : "");
    if (hour > 23 || minute > 59 || second > 59)
        reader.Fail();
    // Pads or cuts to seven places: "5" becomes 5000000 ticks, half a second, and an eighth digit
    // is dropped.
    fraction.resize(7, '0'); // as many as a tick has
    return {hour * TimeSpan::HOUR + minute * TimeSpan::MINUTE + second * TimeSpan::SECOND +
            ParseNumber<std::int64_t>(fraction)};
}

}

TimeSpan TimeSpan::FromMilliseconds(std::int64_t value) {
    TimeSpan span;
    if (__builtin_mul_overflow(value, MILLISECOND, &span.ticks))
        throw std::out_of_range("too long a time");
    return span;
}

std::string TimeSpan::ToString() const {
    // The parts of a negative span are negative or zero, so each loses its sign here and the text
    // gets a single one in front.
    const auto part = [](std::int64_t value, std::size_t length) { return Padded(std::abs(value), length); };
    std::string text = ticks < 0 ? "-" : "";
    if (Days() != 0)
        text += part(Days(), 1) + ".";
    text += part(Hours(), 2) + ":" + part(Minutes(), 2) + ":" + part(Seconds(), 2);
    return ticks % SECOND == 0 ? text : text + "." + part(ticks % SECOND, 7);
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) {
    const std::chrono::year_month_day date{std::chrono::year{year}, std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day))};
    const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    // ok() knows the lengths of months and the leap years: 2026/2/29 is refused, 2028/2/29 is not.
    if (!date.ok() || year < 1 || year > 9999 || !isTime)
        throw std::invalid_argument("no such date");
    const std::int64_t days = (sys_days(date) - FIRST_DAY).count();
    return {days * TimeSpan::DAY + hour * TimeSpan::HOUR + minute * TimeSpan::MINUTE + second * TimeSpan::SECOND, kind};
}

DateTime DateTime::Parse(std::string_view text) {
    DateReader reader(text);
    const int year = reader.Number();
    reader.Expect("/-");
    const int month = reader.Number();
    reader.Expect("/-");
    DateTime time = Of(year, month, reader.Number());
    if (reader.Skip("T "))
        time = time + ReadTime(reader);
    if (reader.Skip("Z")) {
        time.kind = DateTimeKind::Utc;
    } else if (const bool isAhead = reader.Skip("+"); isAhead || reader.Skip("-")) {
        const TimeSpan offset = ReadTime(reader);
        // A time ahead of UTC has to lose its offset: 10:00 at +09:00 is 01:00. When this leaves
        // the years 1 to 9999, operator+ throws out_of_range, not the invalid_argument of Fail.
        time = {(isAhead ? time - offset : time + offset).ticks, DateTimeKind::Utc};
    }
    if (!reader.IsAtEnd())
        reader.Fail();
    return time;
}

DateTime operator+(DateTime time, TimeSpan span) {
    DateTime sum{0, time.kind};
    if (__builtin_add_overflow(time.ticks, span.ticks, &sum.ticks) || sum.ticks < 0 || sum.ticks >= END)
        throw std::out_of_range("no such date");
    return sum;
}

DateTime::Parts DateTime::GetParts() const {
    // Counts on ticks that are not negative, as operator+ keeps them; what the division leaves
    // over is the time of day.
    const std::chrono::year_month_day date(FIRST_DAY + std::chrono::days(ticks / TimeSpan::DAY));
    const TimeSpan time{ticks % TimeSpan::DAY};
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            time.Hours(),
            time.Minutes(),
            time.Seconds(),
            static_cast<int>(time.ticks % TimeSpan::SECOND / TimeSpan::MILLISECOND)};
}

std::string DateTime::ToString(std::string_view format, const Culture& culture) const {
    // The culture counts only here, for its short date; it changes nothing in the fields below.
    if (format == "d")
        return ToString(culture.shortDate, culture);
    const Parts parts = GetParts();
    std::string text;
    for (std::size_t i = 0; i < format.size();) {
        const char letter = format[i];
        std::size_t length = 1;
        // A run of one letter is one field, and its length says how many digits: "MM" writes March
        // as 03, "M" as 3.
        while (i + length < format.size() && format[i + length] == letter)
            length++;
        switch (letter) {
        case 'y':
            text += length == 2 ? Padded(parts.year % 100, 2) : Padded(parts.year, length);
            break;
        case 'M':
            text += Padded(parts.month, length);
            break;
        case 'd':
            text += Padded(parts.day, length);
            break;
        case 'H':
            text += Padded(parts.hour, length);
            break;
        case 'm':
            text += Padded(parts.minute, length);
            break;
        case 's':
            text += Padded(parts.second, length);
            break;
        case 'f':
            // Cuts from the right without rounding: 45 milliseconds are "045", so "f" gives 0 and
            // "ff" gives 04.
            text += Padded(parts.millisecond, 3).substr(0, length);
            break;
        default:
            text += format.substr(i, length);
        }
        i += length;
    }
    return text;
}
