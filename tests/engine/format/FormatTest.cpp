#include "engine/format/Format.hpp"
#include "engine/format/DateTime.hpp"

#include <gtest/gtest.h>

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
        {"{0:+00.00;-00.00;}", {0.001}, ""}, // zero once it is rounded
        {"{0:0.##}", {1.5}, "1.5"},
        {"{0:0.##}", {2.0}, "2"},
        {"{0:X2}", {10}, "0A"},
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

TEST(Format, FollowsTheCultureOnlyWhenAsked) {
    EXPECT_EQ(Format("{0:N1}", {1234.5}, Culture::Of("es-ES")), "1.234,5");
    EXPECT_EQ(Format("{0:N1}", {1234.5}), "1,234.5");
}

TEST(DateTime, ReadsAndWritesDates) {
    const DateTime time = DateTime::Parse("2028/02/29 23:59:58");
    EXPECT_EQ(time.ToString("_yyyyMMdd_HHmmss"), "_20280229_235958");
    EXPECT_EQ((time + TimeSpan{2 * TimeSpan::SECOND}).ToString("d", Culture::Of("fr")), "01/03/2028");
    EXPECT_EQ(DateTime::Parse("2028-02-29T00:00:00Z").kind, DateTimeKind::Utc);
    for (const char* text : {"", "2027/02/29", "2027/13/01", "2027/01/01 25:00", "yesterday", "2027/01/01 10"})
        EXPECT_THROW(DateTime::Parse(text), std::invalid_argument) << text;
}

}
