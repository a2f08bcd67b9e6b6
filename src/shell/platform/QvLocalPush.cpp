#include "shell/platform/QvLocalPush.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/ParseNumber.hpp"
#include "engine/records/Records.hpp"

namespace {

constexpr std::uint64_t UTC = std::uint64_t(1) << 62, LOCAL = std::uint64_t(1) << 63;

Saved::LocalNotification& Kept() {
    return UserDataRoot::Instance()->localSaveData->localNotification;
}

void Forget(std::int32_t id) {
    Saved::LocalNotification& kept = Kept();
    const auto found = std::ranges::find(kept.notificationIdList_, id);
    if (found == kept.notificationIdList_.end())
        return;
    kept.notificationJsonList_.erase(kept.notificationJsonList_.begin() + (found - kept.notificationIdList_.begin()));
    kept.notificationIdList_.erase(found);
}

}

QvLocalPushData::QvLocalPushData(std::string title, std::string message, DateTime when, std::int32_t param)
    : title(std::move(title)), message(std::move(message)), param(param) {
    const auto ticks = static_cast<std::uint64_t>(TimeFunction::UtcDateTime(when).ticks);
    time = std::to_string(static_cast<std::int64_t>(ticks | UTC));
}

/// The ticks of a local time are those of its moment in UTC.
DateTime QvLocalPushData::Time() const {
    const auto number = static_cast<std::uint64_t>(ParseNumber<std::int64_t>(time));
    const bool isKnown = (number & (UTC | LOCAL)) != 0;
    return {static_cast<std::int64_t>(number & ~(UTC | LOCAL)),
            isKnown ? DateTimeKind::Utc : DateTimeKind::Unspecified};
}

void QvLocalPush::Registration(const QvLocalPushData& data, std::int32_t id) {
    if (!UserDataRoot::Instance()->localSaveData->common.GetOther().isStaminaNotice_)
        return;
    Forget(id);
    Kept().notificationJsonList_.push_back(ToJsonText(data));
    Kept().notificationIdList_.push_back(id);
    UpdateNotification();
}

void QvLocalPush::RegisterFullStamina() {
    constexpr std::int32_t FULL_STAMINA = 1;
    const std::int64_t seconds = UserDataRoot::Instance()->userData->common.stamina.GetMaxRecoverySec();
    if (seconds == 0)
        return Remove(FULL_STAMINA);
    const DateTime full = TimeFunction::NowDateTime() + TimeSpan{seconds * TimeSpan::SECOND};
    Registration({Localized("NOT_0200"), Localized("NOT_0201"), full, FULL_STAMINA}, FULL_STAMINA);
}

void QvLocalPush::Remove(std::int32_t id) {
    Forget(id);
    UpdateNotification();
}

void QvLocalPush::RemoveALL() {
    Kept().notificationJsonList_.clear();
    Kept().notificationIdList_.clear();
    UpdateNotification();
}

void QvLocalPush::UpdateNotification() {
    Saved::LocalNotification& kept = Kept();
    const std::vector<std::string> texts = std::exchange(kept.notificationJsonList_, {});
    const std::vector<std::int32_t> ids = std::exchange(kept.notificationIdList_, {});
    std::vector<Reminder>& reminders = Application::Current().GetDevice().reminders;
    reminders.clear();
    for (std::size_t i = 0; i < std::min(texts.size(), ids.size()); i++)
        Guard("saved notification", [&] { // one that can't be read is dropped
            const auto data = FromJsonText<QvLocalPushData>(texts[i]);
            const std::int64_t time = TimeFunction::ToUnixTime(data.Time());
            if (time < TimeFunction::NowUnixTime())
                return;
            reminders.push_back({time, data.title, data.message});
            kept.notificationJsonList_.push_back(texts[i]);
            kept.notificationIdList_.push_back(ids[i]);
        });
    kept.SetDirty();
}
