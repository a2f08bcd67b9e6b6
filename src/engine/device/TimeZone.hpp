#pragma once

#include "engine/format/DateTime.hpp"
#include "engine/math/Fields.hpp"

#include <string>

/// Where the device is.
struct TimeZone {
    /// When the clocks are changed, by the clock before the change: on the fifth Sunday of a month, which means its
    /// last. Some countries take another day of the week.
    struct Change {
        int month = 0, week = 0, hour = 0, weekday = 0;
        FIELDS(month, week, hour, weekday)

        DateTime In(int year) const;
    };

    std::string standardName = "JST", daylightName = "JST";
    int offsetMinutes = 9 * 60;          // ahead of UTC, without daylight saving
    Change daylightBegins, daylightEnds; // without a month there is none
    FIELDS(standardName, daylightName, offsetMinutes, daylightBegins, daylightEnds)

    bool IsDaylightSaving(DateTime utc) const;
    DateTime ToLocal(DateTime utc) const;
    /// A time that comes twice or never counts without daylight saving.
    DateTime ToUtc(DateTime local) const;
    const std::string& NameAt(DateTime utc) const { return IsDaylightSaving(utc) ? daylightName : standardName; }

private:
    TimeSpan Offset() const { return {offsetMinutes * TimeSpan::MINUTE}; }
};
