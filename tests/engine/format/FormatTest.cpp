#include "engine/format/Format.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/text/ParseNumber.hpp"

#include <gtest/gtest.h>

#include <thread>

namespace {

TEST(Format, FillsEachKindOfPlaceholder) {
    struct Case {
        std::string pattern;
        std::vector<FormatValue> values;
        std::string text;
    };
    const std::vector<Case> cases{
        {"CHA_{0:D4}", {7}, "CHA_0007"},
        {"{0:D4}", {-7}, "-0007"},
        {"{0:#,0}", {1234567}, "1,234,567"},
        {"{0:#,0}", {0}, "0"},
        {"{0:N0}", {1234.5}, "1,235"},
        {"{0:f1}", {45.67}, "45.7"},
        {"{0:F2}", {0.285}, "0.29"}, // not what the binary number next to it rounds to
        {"{0:F0}", {2.5}, "3"},
        {"{0:F1}", {99.96}, "100.0"},
        {"{0:+00.00;-00.00;}", {3.14159}, "+03.14"},
        {"{0:+00.00;-00.00;}", {-3.14159}, "-03.14"},
        {"{0:+00.00;-00.00;}", {-0.001}, "+00.00"}, // zero once it is rounded, and zero has no section of its own
        {"{0,7:+0;-0}", {-12}, "    -12"},
        {"{0:0.0;-0;0.000}", {-0.3}, "0.000"},
        {"{0:0.##}", {1.5}, "1.5"},
        {"{0:0.##}", {2.0}, "2"},
        {"{0:#.##}", {0.5}, ".5"},
        {"{0:#.##}", {0.0}, ""},
        {"{0:F2} {0}", {0.285f}, "0.29 0.285"}, // a float has fewer digits than a double
        {"{0:X2} {0:x4}", {10}, "0A 000a"},
        {"{0:P0}", {0.456}, "46%"},
        {"{0:00}:{1:00}", {5, 7}, "05:07"},
        {"{0,5}|{0,-5}|", {42}, "   42|42   |"},
        {"{{{0}}}", {"x"}, "{x}"},
        {"{1}{0}", {"a", "b"}, "ba"},
        {"{0}", {-9223372036854775807LL - 1}, "-9223372036854775808"},
    };
    for (const auto& [pattern, values, text] : cases)
        EXPECT_EQ(Format(pattern, values), text) << pattern;
}

TEST(Format, RefusesWhatIsMalformed) {
    for (const char* pattern : {"{0", "{a}", "{1}", "}", "{0:Q}", "{0,x}"})
        EXPECT_THROW(Format(pattern, {1}), std::invalid_argument) << pattern;
}

/// Other threads write files.
TEST(Format, FollowsThePlayerOnTheThreadThatShowsTheGame) {
    EXPECT_EQ(Format("{0:N1}", {1234.5}), "1,234.5");
    Culture::Show([]() -> const Culture& { return Culture::Of("es-ES"); });
    EXPECT_EQ(Format("{0:N1}", {1234.5}), "1.234,5");
    EXPECT_EQ(Format("{0:N1}", {1234.5}, Culture::Invariant()), "1,234.5");
    std::jthread([] { EXPECT_EQ(Format("{0:N1}", {1234.5}), "1,234.5"); });
    Culture::Show(&Culture::Invariant);
}

TEST(DateTime, ReadsAndWritesDates) {
    const DateTime time = DateTime::Parse("2028/02/29 23:59:58");
    EXPECT_EQ(time.ToString("_yyyyMMdd_HHmmss"), "_20280229_235958");
    EXPECT_EQ((time + TimeSpan{2 * TimeSpan::SECOND}).ToString("d", Culture::Of("fr")), "01/03/2028");
    const DateTime withZone = DateTime::Parse("2028-03-01T08:59:58.5+09:00");
    EXPECT_EQ(withZone - time, TimeSpan{TimeSpan::SECOND / 2});
    EXPECT_EQ(withZone.kind, DateTimeKind::Utc);
    for (const char* text : {"", "2027/02/29", "2027/13/01", "2027/01/01 25:00", "yesterday", "2027/01/01 10",
                             "2027/01/01/", "2027/01/-1", "2027/01/01 10:00 or so"})
        EXPECT_THROW(DateTime::Parse(text), std::invalid_argument) << text;
}

TEST(DateTime, RefusesWhatTheCalendarLacks) {
    EXPECT_THROW(DateTime::Of(9999, 12, 31) + TimeSpan{TimeSpan::DAY}, std::out_of_range);
    EXPECT_THROW(DateTime::Of(1, 1, 1) - TimeSpan{1}, std::out_of_range);
    EXPECT_THROW(TimeSpan::FromMilliseconds(INT64_MAX), std::out_of_range);
}

TEST(TimeSpan, IsWrittenWithItsDays) {
    EXPECT_EQ((TimeSpan{-TimeSpan::DAY - 5 * TimeSpan::HOUR - 30 * TimeSpan::SECOND}).ToString(), "-1.05:00:30");
    EXPECT_EQ((TimeSpan{TimeSpan::MINUTE + 1}).ToString(), "00:01:00.0000001");
}

TEST(ParseNumber, TakesOnlyWholeTexts) {
    EXPECT_EQ(ParseNumber<int>(" +30 "), 30);
    EXPECT_EQ(ParseNumber<double>("-1.5"), -1.5);
    for (const char* text : {"", " ", "30 days", "1,000", "+-3", "99999999999"})
        EXPECT_FALSE(TryParseNumber<int>(text)) << text;
}

}
