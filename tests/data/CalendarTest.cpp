#include "content/Calendar.hpp"
#include "engine/records/FileRecords.hpp"
#include "support/engine/ContentFolder.hpp"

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
          Case{"@2026-01+14 15:00", "2027-03-01 15:00"}, Case{"@month+1+7 14:59", "2027-01-08 14:59"},
          Case{"2018-06-18 00:00", "2018-06-18 00:00"}, Case{"@year 15:00", "@year 15:00"},
          Case{"@week 25:00", "@week 25:00"}}) // the check of the content names those
        EXPECT_EQ(SetDates("[\"" + std::string(written) + "\"]", thursday), "[\"" + std::string(date) + "\"]");
}

/// Publishers pack on Mondays, and months begin on any day.
TEST(Calendar, GoodsOfAMonthLastUntilThePublisherPacksAgain) {
    constexpr int WEEKS = 100;
    int count = 0;
    for (const std::string table : {"trading_group", "shop_package"}) {
        const Json rows = FromFile<Json>(Content(CONTENT_FOLDER), "master/ShopGroup/" + table + ".json");
        for (const Json& row : *rows.As<JsonArray>()) {
            const std::string& end = *row.As<JsonObject>()->Find("end_date")->As<std::string>();
            if (!end.starts_with("@month"))
                continue;
            count++;
            for (int week = 0; week < WEEKS; week++) {
                const DateTime monday = DateTime::Of(2026, 12, 28) + TimeSpan{7 * week * TimeSpan::DAY};
                const std::string date = SetDates('"' + end + '"', monday);
                EXPECT_GE(DateTime::Parse(date.substr(1, date.size() - 2)), monday + TimeSpan{8 * TimeSpan::DAY})
                    << date;
            }
        }
    }
    EXPECT_GT(count, 0);
}

}
