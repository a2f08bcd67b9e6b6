#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/format/DateTime.hpp"

#include <string>

/// A notification that the device shows later, as it is saved.
struct QvLocalPushData {
    std::string title, message;
    std::string time; // see Time
    std::int32_t param = -1;
    FIELDS(title, message, time, param)

    QvLocalPushData() = default;
    QvLocalPushData(std::string title, std::string message, DateTime when, std::int32_t param);

    /// Saved as one number: the ticks, with the kind of the time in the highest two bits.
    DateTime Time() const;
};

/// What the game has the device tell the player while it doesn't run. Each has an id, and is saved.
class QvLocalPush : public SingletonComponent<QvLocalPush> {
public:
    FIELDS()

    /// In place of an earlier one with this id. Ignored when the player wants none.
    void Registration(const QvLocalPushData& data, std::int32_t id);
    /// Tells the player when his stamina is back, as it changes now.
    void RegisterFullStamina();
    void Remove(std::int32_t id);
    void RemoveALL();
    /// Forgets those whose time has passed, and hands the others over to the device.
    void UpdateNotification();
};
