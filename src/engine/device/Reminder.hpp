#pragma once

#include <cstdint>
#include <string>

/// What the device tells the player at a time, in Unix milliseconds, whether the app runs or not.
struct Reminder {
    std::int64_t time = 0;
    std::string title, text;
    friend bool operator==(const Reminder&, const Reminder&) = default;
};
