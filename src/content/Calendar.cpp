#include "content/Calendar.hpp"

#include "engine/text/ParseNumber.hpp"

#include <algorithm>

namespace {

DateTime FirstDayOf(int year, int month, int monthsLater) {
    const int months = year * 12 + month - 1 + monthsLater;
    return DateTime::Of(months / 12, months % 12 + 1, 1);
}

/// What stands between "@" and the time.
DateTime DayOf(const std::string& word, DateTime today) {
    const bool isMonthNamed = word.size() >= 7 && word[4] == '-';
    const std::size_t sign = word.find_first_of("+-", isMonthNamed ? 7 : 0), last = word.find_last_of("+-");
    if (sign < last)
        return DayOf(word.substr(0, last), today) + TimeSpan{ParseNumber<int>(word.substr(last)) * TimeSpan::DAY};
    const std::string base = word.substr(0, sign);
    const int count = sign == std::string::npos ? 0 : ParseNumber<int>(word.substr(sign));
    if (isMonthNamed)
        return FirstDayOf(ParseNumber<int>(base.substr(0, 4)), ParseNumber<int>(base.substr(5)), count);
    if (base == "month")
        return FirstDayOf(today.GetParts().year, today.GetParts().month, count);
    if (base != "week")
        throw std::runtime_error("no date: @" + word);
    const std::int64_t day = today.ticks / TimeSpan::DAY; // the first of all was a Monday
    return {(day - day % 7 + count) * TimeSpan::DAY};
}

/// Takes "@week 15:00".
std::string DateOf(const std::string& written, DateTime today) {
    const std::size_t time = std::min(written.find(' '), written.size());
    try {
        const std::string date =
            DayOf(written.substr(1, time - 1), today).ToString("yyyy-MM-dd") + written.substr(time);
        DateTime::Parse(date);
        return date;
    } catch (const std::exception&) {
        return written;
    }
}

}

std::string SetDates(const std::string& tables, DateTime today) {
    std::string dated;
    std::size_t done = 0;
    for (std::size_t mark; (mark = tables.find("\"@", done)) != std::string::npos;) {
        const std::size_t date = mark + 1, end = std::min(tables.find('"', date), tables.size());
        dated.append(tables, done, date - done);
        dated += DateOf(tables.substr(date, end - date), today);
        done = end;
    }
    return dated.append(tables, done);
}
