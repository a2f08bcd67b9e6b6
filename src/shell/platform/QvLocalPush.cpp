#include "shell/platform/QvLocalPush.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/ParseNumber.hpp"

namespace {

constexpr std::uint64_t UTC = std::uint64_t(1) << 62, LOCAL = std::uint64_t(1) << 63;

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
    if (!Saves().common.GetOther().isStaminaNotice_)
        return;
    Saves().localNotification.Set(id, ToJsonText(data));
    UpdateNotification();
}

void QvLocalPush::RegisterFullStamina() {
    constexpr std::int32_t FULL_STAMINA = 1;
    const std::int64_t seconds = Player().common.stamina.GetMaxRecoverySec();
    if (seconds == 0)
        return Remove(FULL_STAMINA);
    const DateTime full = TimeFunction::NowDateTime() + TimeSpan{seconds * TimeSpan::SECOND};
    Registration({Localized("NOT_0200"), Localized("NOT_0201"), full, FULL_STAMINA}, FULL_STAMINA);
}

void QvLocalPush::Remove(std::int32_t id) {
    Saves().localNotification.Remove(id);
    UpdateNotification();
}

void QvLocalPush::RemoveALL() {
    for (const std::int32_t id : std::vector(Saves().localNotification.Ids()))
        Saves().localNotification.Remove(id);
    UpdateNotification();
}

/// What is over, or can't be read, is dropped.
void QvLocalPush::UpdateNotification() {
    Saved::LocalNotification& kept = Saves().localNotification;
    const std::vector<std::string> texts = kept.Texts();
    const std::vector<std::int32_t> ids = kept.Ids();
    std::vector<Reminder>& reminders = Application::Current().GetDevice().reminders;
    reminders.clear();
    for (std::size_t i = 0; i < std::min(texts.size(), ids.size()); i++) {
        bool isAhead = false;
        Guard("saved notification", [&] {
            const auto data = FromJsonText<QvLocalPushData>(texts[i]);
            const std::int64_t time = TimeFunction::ToUnixTime(data.Time());
            isAhead = time >= TimeFunction::NowUnixTime();
            if (isAhead)
                reminders.push_back({time, data.title, data.message});
        });
        if (!isAhead)
            kept.Remove(ids[i]);
    }
}
