#include "engine/device/DeviceClock.hpp"

#include <chrono>
#include <ctime>

std::int64_t DeviceClock::SystemNow() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

std::int64_t DeviceClock::SystemUptime() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return time.tv_sec * 1000 + time.tv_nsec / 1'000'000;
}
