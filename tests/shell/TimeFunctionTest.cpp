#include "data/TimeFunction.hpp"
#include "engine/device/Device.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

const TimeZone CENTRAL_EUROPE{"CET", "CEST", 60, {3, 5, 2}, {10, 5, 3}};

class TimeFunctionTest : public testing::Test {
protected:
    TimeFunctionTest() : engine({}, Content(CONTENT_FOLDER)) {
        device.clock.now = [this] { return deviceNow; };
        device.clock.uptime = [this] { return uptime; };
        TimeFunction::SetServerTime(-1);
        AddDataBase(engine);
    }

    TestEngine engine;
    Device& device = engine.GetApplication().GetDevice();
    std::int64_t deviceNow = 1'000'000, uptime = 500;
};

TEST_F(TimeFunctionTest, FollowsTheServerWhateverThePlayerSetsTheDeviceTo) {
    EXPECT_EQ(TimeFunction::NowUnixTime(), 1'000'000) << "until the first answer";
    TimeFunction::SetServerTime(1'700'000'000'000);
    deviceNow += 99'999'999;
    uptime += 60'000;
    EXPECT_EQ(TimeFunction::NowUnixTime(), 1'700'000'060'000);
}

TEST_F(TimeFunctionTest, TimeOfUnknownKindIsLocalInUnixTimesAndUtcInTexts) {
    const DateTime time = TimeFunction::GetUnixDateDateTime("2026/12/22 18:00:00", true);
    EXPECT_EQ(TimeFunction::GetString(time), "12/22/2026 18:00(JST)");
    EXPECT_EQ(TimeFunction::ToUnixTime(DateTime::Parse("1970/01/01 09:00:01")), 1000);
}

TEST_F(TimeFunctionTest, DayChangesAtSixInUtc) {
    EXPECT_EQ(TimeFunction::GetNewDayHour(false, false), 6);
    EXPECT_EQ(TimeFunction::GetNewDayHour(true, true), 15);
    device.clock.timeZone = CENTRAL_EUROPE;
    deviceNow = TimeFunction::ToUnixTime(DateTime::Parse("2027/03/27 12:00Z"));
    EXPECT_EQ(TimeFunction::GetNewDayHour(false, true), 7);
    EXPECT_EQ(TimeFunction::GetNewDayHour(true, true), 8) << "the clocks are changed that night";
    EXPECT_EQ(TimeFunction::GetTimeStringHHmm(6, 30), "07:30");
}

TEST_F(TimeFunctionTest, LocalTimesFollowTheChangesOfTheClock) {
    struct Case {
        const char* utc;
        const char* local;
    };
    device.clock.timeZone = CENTRAL_EUROPE;
    for (const auto& [utc, local] :
         {Case{"2027/03/28 00:59Z", "01:59(CET)"}, Case{"2027/03/28 01:00Z", "03:00(CEST)"},
          Case{"2027/10/30 23:59Z", "01:59(CEST)"}, Case{"2027/10/31 01:00Z", "02:00(CET)"}}) {
        EXPECT_EQ(TimeFunction::GetTimeString(utc, false), local);
        const DateTime time = DateTime::Parse(utc);
        EXPECT_EQ(TimeFunction::UtcDateTime(TimeFunction::LocalDateTime(time)), time) << utc;
    }
    device.clock.timeZone = {"AEST", "AEDT", 600, {10, 1, 2}, {4, 1, 3}};
    EXPECT_EQ(TimeFunction::GetTimeString("2027/01/01 00:00", false), "11:00(AEDT)");
    EXPECT_EQ(TimeFunction::GetTimeString("2027/07/01 00:00", false), "10:00(AEST)");
}

TEST_F(TimeFunctionTest, ShiftMovesDatesButNotUnixTimes) {
    const DateTime now = TimeFunction::NowDateTime();
    const TimeSpan shift{26 * TimeSpan::HOUR};
    TimeFunction::SetShiftTime(shift);
    EXPECT_EQ(TimeFunction::NowDateTime() - now, shift);
    EXPECT_EQ(TimeFunction::ReflectShiftTime(now) - now, shift);
    EXPECT_EQ(TimeFunction::NowUnixTime(), deviceNow);
    EXPECT_NE(engine.Log().back().find("シフトタイム設定！（1.02:00:00）"), std::string::npos);
    TimeFunction::SetShiftTime({});
}

TEST_F(TimeFunctionTest, IsInAddHoursLooksOnlyAtTheHoursBesideWholeDays) {
    EXPECT_TRUE(TimeFunction::IsInAddHours(deviceNow, 1));
    EXPECT_FALSE(TimeFunction::IsInAddHours(deviceNow, 0.9));
    EXPECT_FALSE(TimeFunction::IsInAddHours(deviceNow, 24.5));
    EXPECT_FALSE(TimeFunction::IsInAddHours(deviceNow, -3));
}

TEST(TimeLeftTest, IsToldByItsLargestUnit) {
    SmallGame game;
    game.Speak(Language::English);
    using Option = GeneralFunction::TimeSpanTextOption;
    const TimeSpan days{TimeSpan::DAY + 23 * TimeSpan::HOUR};
    EXPECT_EQ(GeneralFunction::MakeTimeSpanText(days, Option::Limit), "1\u00a0d left");
    EXPECT_EQ(GeneralFunction::MakeTimeSpanText({59 * TimeSpan::SECOND}, Option::Before), "Starts in 1\u00a0min");
    EXPECT_TRUE(GeneralFunction::GetIsViewTimeSpan({29 * TimeSpan::DAY}));
    EXPECT_FALSE(GeneralFunction::GetIsViewTimeSpan({30 * TimeSpan::DAY}));
}

TEST(TimeLeftTest, IsEmptyAtTheEnd) {
    SmallGame game;
    game.Speak(Language::English);
    DeviceClock& clock = game.GetApplication().GetDevice().clock;
    std::int64_t now = TimeFunction::NowUnixTime();
    clock.now = clock.uptime = [&now] { return now; };
    Text& text = game.AddObject("text").Add<Text>();
    const DateTime end = TimeFunction::NowDateTime() + TimeSpan{90 * TimeSpan::SECOND};
    const RoutineHandle countDown =
        text.StartCoroutine(GeneralFunction::CoCountDown(&text, end, GeneralFunction::TimeSpanTextOption::Limit));
    EXPECT_EQ(text.text, "1\u00a0min left");
    now += 90'000;
    game.RunSeconds(1.1);
    EXPECT_EQ(text.text, "");
    EXPECT_FALSE(countDown->KeepWaiting());
}

}
