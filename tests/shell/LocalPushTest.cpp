#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "shell/platform/QvLocalPush.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(QvLocalPush, SchedulesWhatIsStillToCome) {
    TestGame game;
    QvLocalPush& push = *QvLocalPush::Instance();
    const std::vector<Reminder>& reminders = game.GetApplication().GetDevice().reminders;
    LocalSaveData& saved = Saves();
    const DateTime now = TimeFunction::NowDateTime();
    push.Registration({"old", "", now - TimeSpan::FromHours(1), 1}, 1);
    EXPECT_TRUE(reminders.empty() && saved.localNotification.Ids().empty());
    push.Registration({"full", "", now + TimeSpan::FromHours(1), 1}, 1);
    push.Registration({"full again", "", now + TimeSpan::FromHours(2), 1}, 1);
    saved.localNotification.Set(2, "{broken");
    push.UpdateNotification();
    ASSERT_EQ(reminders.size(), 1U);
    EXPECT_EQ(reminders.front().title, "full again");
    EXPECT_EQ(reminders.front().time, TimeFunction::ToUnixTime(now + TimeSpan::FromHours(2)));
    saved.common.UpdateIsStaminaNotice(false);
    push.Registration({"unwanted", "", now + TimeSpan::FromHours(1), 1}, 3);
    EXPECT_EQ(reminders.size(), 1U);
    push.RemoveALL();
    EXPECT_TRUE(reminders.empty());
}

/// Records of earlier versions hold the same number.
TEST(QvLocalPush, TimeIsSavedWithItsKind) {
    TestGame game;
    const DateTime time = DateTime::Of(2020, 1, 1, 0, 0, 0, DateTimeKind::Utc);
    QvLocalPushData data("", "", time, 1);
    EXPECT_EQ(data.time, std::to_string(time.ticks + (std::int64_t(1) << 62)));
    data.time =
        std::to_string(static_cast<std::int64_t>(static_cast<std::uint64_t>(time.ticks) | std::uint64_t(1) << 63));
    EXPECT_EQ(TimeFunction::ToUnixTime(data.Time()), 1'577'836'800'000);
}

}
