#include "engine/format/DateTime.hpp"

#include "engine/format/Format.hpp"

#include <array>
#include <charconv>
#include <chrono>
#include <stdexcept>

namespace {

using std::chrono::sys_days;

constexpr sys_days FIRST_DAY{std::chrono::year{1} / 1 / 1};

std::string Padded(int value, std::size_t length) {
    return FormatNumber(std::int64_t(value), "D" + std::to_string(length));
}

}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) {
    const std::chrono::year_month_day date{std::chrono::year{year}, std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day))};
    const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (!date.ok() || year < 1 || year > 9999 || !isTime)
        throw std::invalid_argument("no such date");
    const std::int64_t days = (sys_days(date) - FIRST_DAY).count();
    return {days * TimeSpan::DAY + hour * TimeSpan::HOUR + minute * TimeSpan::MINUTE + second * TimeSpan::SECOND, kind};
}

DateTime DateTime::Parse(std::string_view text) {
    std::array<int, 6> parts{1, 1, 1, 0, 0, 0};
    std::size_t count = 0;
    const char* position = text.data();
    const char* const end = text.data() + text.size();
    while (position != end && count < parts.size()) {
        const auto read = std::from_chars(position, end, parts[count]);
        if (read.ec != std::errc())
            break;
        count++;
        position = read.ptr;
        const bool isSeparator = position != end && std::string_view("/-:T ").find(*position) != std::string_view::npos;
        if (!isSeparator)
            break;
        position++;
    }
    const bool isUtc = position != end && *position == 'Z';
    const bool isAllRead = position + (isUtc ? 1 : 0) == end;
    if (count < 3 || count == 4 || !isAllRead)
        throw std::invalid_argument("no date: " + std::string(text));
    return Of(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5],
              isUtc ? DateTimeKind::Utc : DateTimeKind::Unspecified);
}

DateTime::Parts DateTime::GetParts() const {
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
    if (format == "d")
        return ToString(culture.shortDate, culture);
    const Parts parts = GetParts();
    std::string text;
    for (std::size_t i = 0; i < format.size();) {
        const char letter = format[i];
        std::size_t length = 1;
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
            text += Padded(parts.millisecond, 3).substr(0, length);
            break;
        default:
            text += format.substr(i, length);
        }
        i += length;
    }
    return text;
}
