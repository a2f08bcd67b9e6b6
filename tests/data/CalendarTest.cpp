#include "content/Calendar.hpp"

#include <gtest/gtest.h>

namespace {

TEST(Calendar, SetsTheDatesThatFollowIt) {
    struct Case {
        const char *written, *date;
    };
    const DateTime thursday = DateTime::Of(2026, 12, 24, 23);
    for (const auto& [written, date] :
         {Case{"@week 15:00", "2026-12-21 15:00"}, Case{"@week+7 14:59", "2026-12-28 14:59"},
          Case{"@month-1 15:00", "2026-11-01 15:00"}, Case{"@month+1 15:00", "2027-01-01 15:00"},
          Case{"@2026-01+14 15:00", "2027-03-01 15:00"}, Case{"2018-06-18 00:00", "2018-06-18 00:00"}})
        EXPECT_EQ(SetDates("[\"" + std::string(written) + "\"]", thursday), "[\"" + std::string(date) + "\"]");
    EXPECT_ANY_THROW(SetDates("[\"@year 15:00\"]", thursday));
}

}
