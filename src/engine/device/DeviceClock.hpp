#pragma once

#include "engine/device/TimeZone.hpp"

#include <cstdint>
#include <functional>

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
