#include "engine/device/TimeZone.hpp"

#include <chrono>

namespace {

constexpr TimeSpan SAVED{TimeSpan::HOUR};

}

DateTime TimeZone::Change::In(int year) const {
    using namespace std::chrono;
    constexpr int LAST = 5;
    const year_month inMonth = std::chrono::year(year) / month;
    const std::chrono::weekday onDay(static_cast<unsigned>(weekday));
    const year_month_day day(week == LAST ? sys_days(inMonth / onDay[last])
                                          : sys_days(inMonth / onDay[static_cast<unsigned>(week)]));
    return DateTime::Of(year, month, static_cast<int>(unsigned(day.day())), hour);
}

bool TimeZone::IsDaylightSaving(DateTime utc) const {
    if (daylightBegins.month == 0)
        return false;
    const DateTime standard = utc + Offset();
    const int year = standard.GetParts().year;
    const DateTime begin = daylightBegins.In(year), end = daylightEnds.In(year) - SAVED;
    // South of the equator the summer goes over the turn of the year.
    return begin < end ? standard >= begin && standard < end : standard >= begin || standard < end;
}

DateTime TimeZone::ToLocal(DateTime utc) const {
    const DateTime standard = utc + Offset();
    return {(IsDaylightSaving(utc) ? standard + SAVED : standard).ticks, DateTimeKind::Local};
}

DateTime TimeZone::ToUtc(DateTime local) const {
    const DateTime standard = local - Offset(), saved = standard - SAVED;
    return {(IsDaylightSaving(standard) && IsDaylightSaving(saved) ? saved : standard).ticks, DateTimeKind::Utc};
}
