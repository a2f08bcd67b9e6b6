#pragma once

#include "engine/format/Culture.hpp"
#include "engine/math/Exact.hpp"

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

/// A length of time, in units of 100 nanoseconds.
struct TimeSpan {
    static constexpr std::int64_t MILLISECOND = 10'000, SECOND = 1000 * MILLISECOND, MINUTE = 60 * SECOND,
                                  HOUR = 60 * MINUTE, DAY = 24 * HOUR;

    std::int64_t ticks = 0;

    /// Throws when it is more than 29,000 years.
    static TimeSpan FromMilliseconds(std::int64_t value);
    static TimeSpan FromHours(double value) {
        return {Exact::TruncateTo<std::int64_t>(value * static_cast<double>(HOUR))};
    }

    // The parts of it: of one day and 5 hours, Days is 1 and Hours 5.
    int Days() const { return static_cast<int>(ticks / DAY); }
    int Hours() const { return static_cast<int>(ticks % DAY / HOUR); }
    int Minutes() const { return static_cast<int>(ticks % HOUR / MINUTE); }
    int Seconds() const { return static_cast<int>(ticks % MINUTE / SECOND); }

    /// "-1.05:00:30": days, when there are any, then the time; fractions of a second only when there are any.
    std::string ToString() const;

    friend TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
    friend TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
    friend auto operator<=>(TimeSpan, TimeSpan) = default;
};

enum class DateTimeKind { Unspecified, Utc, Local };

/// A date with its time.
struct DateTime {
    std::int64_t ticks = 0; // since the start of the year 1
    DateTimeKind kind = DateTimeKind::Unspecified;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       DateTimeKind kind = DateTimeKind::Unspecified);
    /// "2026/12/22 10:00:00", also with hyphens, with a "T", with fractions, without the seconds or the time. With a
    /// "Z" or an offset such as "+09:00" at the end it becomes UTC. Throws when it is no date.
    static DateTime Parse(std::string_view text);

    struct Parts {
        int year, month, day, hour, minute, second, millisecond;
    };
    Parts GetParts() const;

    /// "yyyy", "MM", "dd", "HH", "mm", "ss" and "fff" stand for their parts, also with one letter; "d" alone is the
    /// culture's short date.
    std::string ToString(std::string_view format, const Culture& culture = Culture::Shown()) const;

    /// Throws when it leaves the years 1 to 9999.
    friend DateTime operator+(DateTime time, TimeSpan span);
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + TimeSpan{-span.ticks}; }
    friend TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
    friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }
    friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }
};
