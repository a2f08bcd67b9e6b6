#pragma once

#include "engine/format/DateTime.hpp"

#include <functional>
#include <string>

/// Where the device is.
struct TimeZone {
    std::string standardName = "JST", daylightName = "JST";
    int offsetMinutes = 9 * 60;
    std::function<bool(const DateTime& utc)> isDaylightSaving = [](const DateTime&) { return false; };

    int OffsetAt(const DateTime& utc) const { return offsetMinutes + (isDaylightSaving(utc) ? 60 : 0); }
};

/// The device's two clocks, in milliseconds. Tests put their own in place.
struct DeviceClock {
    /// Unix time. The player can set it.
    std::function<std::int64_t()> now = SystemNow;
    /// Since the device was started. It runs on while the device sleeps, and nobody can set it.
    std::function<std::int64_t()> uptime = SystemUptime;
    TimeZone timeZone;

    static std::int64_t SystemNow();
    static std::int64_t SystemUptime();
};
