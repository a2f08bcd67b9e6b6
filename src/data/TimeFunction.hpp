#pragma once

#include "engine/format/DateTime.hpp"

/// The one source of "now" for every rule of the game: the server's time, and what has passed since it arrived. Until
/// the first answer of a server it is the device's clock. Unix times are in milliseconds.
class TimeFunction {
public:
    static constexpr int SPANNING_HOURS = 6; // the hour, in UTC, at which the game day changes

    static void SetServerTime(std::int64_t newServerTime);
    static std::int64_t ServerTime() { return serverTime; }
    static DateTime NowDateTime(); // with the shift
    static std::int64_t NowUnixTime();

    static void SetShiftTime(TimeSpan span);
    static DateTime ReflectShiftTime(DateTime time) { return time + shiftTime; }

    static DateTime FromUnixTime(std::int64_t unixTime);
    /// A time of unknown kind counts as the device's local time here, and as UTC in all texts.
    static std::int64_t ToUnixTime(DateTime time);
    static DateTime UtcDateTime(DateTime time);
    static DateTime LocalDateTime(DateTime time);
    /// The tables hold Japan time.
    static DateTime GetUnixDateDateTime(const std::string& dateString, bool isJSTString);

    // Texts in local time
    static std::string GetString(DateTime time);
    static std::string GetString(const std::string& dateString, bool isJSTString);
    static std::string GetString(std::int64_t unixTime) { return GetString(FromUnixTime(unixTime)); }
    static std::string GetStringYMD(DateTime time);
    static std::string GetStringYMD(const std::string& dateString, bool isJSTString);
    static std::string GetDateString(const std::string& dateString, bool isJSTString);
    static std::string GetTimeString(const std::string& dateString, bool isJSTString);
    static std::string GetTimeStringHHmm(int hour, int minute);

    static int GetNewDayHour(bool isNextDay, bool isLocalTime);
    static bool IsInAddHours(std::int64_t date, double addHours);

private:
    static DateTime TodayAt(int hour, int minute);

    static inline std::int64_t serverTime = -1;
    static inline std::int64_t uptimeThen = -1; // when the server's time arrived
    static inline TimeSpan shiftTime;
};

struct TimeSpanExt {
    static TimeSpan Max(TimeSpan span1, TimeSpan span2) { return span1 > span2 ? span1 : span2; }
    static TimeSpan Min(TimeSpan span1, TimeSpan span2) { return span1 > span2 ? span2 : span1; }
};
