#include "data/TimeFunction.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

#include <algorithm>
#include <chrono>

namespace {

const Device& TheDevice() {
    return Application::Current().GetDevice();
}

DateTime UnixEpoch() {
    return DateTime::Of(1970, 1, 1, 0, 0, 0, DateTimeKind::Utc);
}

/// "18:00(JST)"
std::string TimeAndZone(DateTime time) {
    const DateTime local = TimeFunction::LocalDateTime(time);
    const std::string& zone = TheDevice().clock.timeZone.NameAt(TimeFunction::UtcDateTime(local));
    return local.ToString("HH:mm") + "(" + zone + ")";
}

/// Whatever a server says, it is a date, and one that fits into every time zone.
std::int64_t WithinCalendar(std::int64_t unixTime) {
    using namespace std::chrono;
    constexpr auto dayOf = [](year_month_day date) { return milliseconds(sys_days(date).time_since_epoch()).count(); };
    constexpr std::int64_t FIRST = dayOf(year(1) / 1 / 2), LAST = dayOf(year(9999) / 12 / 31);
    return std::clamp(unixTime, FIRST, LAST);
}

}

void TimeFunction::SetServerTime(std::int64_t newServerTime) {
    serverTime = WithinCalendar(newServerTime);
    uptimeThen = TheDevice().clock.uptime();
}

std::int64_t TimeFunction::NowUnixTime() {
    return serverTime > 0 ? serverTime + TheDevice().clock.uptime() - uptimeThen : TheDevice().clock.now();
}

DateTime TimeFunction::NowDateTime() {
    return FromUnixTime(NowUnixTime()) + shiftTime;
}

void TimeFunction::SetShiftTime(TimeSpan span) {
    Log("clock", "シフトタイム設定！（" + span.ToString() + "）");
    shiftTime = span;
}

DateTime TimeFunction::FromUnixTime(std::int64_t unixTime) {
    return UnixEpoch() + TimeSpan::FromMilliseconds(WithinCalendar(unixTime));
}

std::int64_t TimeFunction::ToUnixTime(DateTime time) {
    return (UtcDateTime(time) - UnixEpoch()).ticks / TimeSpan::MILLISECOND;
}

DateTime TimeFunction::UtcDateTime(DateTime time) {
    return time.kind == DateTimeKind::Utc ? time : TheDevice().clock.timeZone.ToUtc(time);
}

DateTime TimeFunction::LocalDateTime(DateTime time) {
    return time.kind == DateTimeKind::Local ? time : TheDevice().clock.timeZone.ToLocal(time);
}

DateTime TimeFunction::GetUnixDateDateTime(const std::string& dateString, bool isJSTString) {
    constexpr double JAPAN_HOURS = 9;
    const DateTime time = DateTime::Parse(dateString);
    return isJSTString ? time - TimeSpan::FromHours(JAPAN_HOURS) : time;
}

std::string TimeFunction::GetString(DateTime time) {
    return GetStringYMD(time) + " " + TimeAndZone(time);
}

std::string TimeFunction::GetString(const std::string& dateString, bool isJSTString) {
    return GetString(GetUnixDateDateTime(dateString, isJSTString));
}

std::string TimeFunction::GetStringYMD(DateTime time) {
    return LocalDateTime(time).ToString("d");
}

std::string TimeFunction::GetStringYMD(const std::string& dateString, bool isJSTString) {
    return GetStringYMD(GetUnixDateDateTime(dateString, isJSTString));
}

std::string TimeFunction::GetDateString(const std::string& dateString, bool isJSTString) {
    return GetStringYMD(dateString, isJSTString);
}

std::string TimeFunction::GetTimeString(const std::string& dateString, bool isJSTString) {
    return TimeAndZone(GetUnixDateDateTime(dateString, isJSTString));
}

DateTime TimeFunction::TodayAt(int hour, int minute) {
    const DateTime::Parts today = NowDateTime().GetParts();
    return DateTime::Of(today.year, today.month, today.day, hour, minute, 0, DateTimeKind::Utc);
}

std::string TimeFunction::GetTimeStringHHmm(int hour, int minute) {
    return LocalDateTime(TodayAt(hour, minute)).ToString("HH:mm");
}

int TimeFunction::GetNewDayHour(bool isNextDay, bool isLocalTime) {
    const DateTime change = TodayAt(SPANNING_HOURS, 0) + TimeSpan{isNextDay ? TimeSpan::DAY : 0};
    return (isLocalTime ? LocalDateTime(change) : change).GetParts().hour;
}

bool TimeFunction::IsInAddHours(std::int64_t date, double addHours) {
    const DateTime end = FromUnixTime(date) + TimeSpan::FromHours(addHours);
    return (end - FromUnixTime(TheDevice().clock.now())).Hours() > 0;
}
