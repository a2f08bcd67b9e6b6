#pragma once

#include "engine/device/AttributionService.hpp"
#include "engine/device/BackKey.hpp"
#include "engine/device/DeviceClock.hpp"
#include "engine/device/Gyroscope.hpp"
#include "engine/device/InputMethod.hpp"
#include "engine/device/KeyStore.hpp"
#include "engine/device/Keyboard.hpp"
#include "engine/device/MediaIndex.hpp"
#include "engine/device/Orientation.hpp"
#include "engine/device/Permissions.hpp"
#include "engine/device/PushService.hpp"
#include "engine/device/Reminder.hpp"
#include "engine/device/Screen.hpp"
#include "engine/device/Touches.hpp"

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

/// What belongs to the phone. Machine fills it in with what the computer has; tests answer for it themselves.
struct Device {
    Screen screen;
    Touches touches;
    BackKey backKey;
    Keyboard keyboard;
    InputMethod inputMethod;
    Gyroscope gyroscope;
    DeviceClock clock;
    Permissions permissions;
    PushService push;
    AttributionService attribution;
    std::shared_ptr<MediaIndex> mediaIndex = std::make_shared<MediaIndex>(); // logs write on after the app's end
    Orientation orientation = Orientation::Portrait;
    std::filesystem::path dataFolder; // where the app keeps its files; without one, nothing can be saved
    std::string culture = "ja-JP";
    std::string currency = "JPY"; // of the culture's country; empty when it has none
    std::string id = "0123456789abcdef";
    std::string advertisingId; // empty when the player doesn't want one
    std::string clipboard;
    std::string browserAddress; // what the browser is to open
    EventOf<const std::string&> onPageNotOpened;
    std::vector<Reminder> reminders; // all that are still to come
    int targetFrameRate = 60;        // 30 while the app saves energy
    int memoryMegabytes = 4096;
    bool isMemoryLow = false; // until somebody has let go of what can be had again
    bool isNetworkReachable = true;
    bool hasFocus = true;     // false while the player does something else beside the app
    int iconBadge = 0;        // the number on the app's icon
    int wakeHolds = 0;        // the screen stays on while there are any
    bool wantsToQuit = false; // the app asks to be closed

    KeyStore GetKeyStore() const { return KeyStore(dataFolder / "keys"); }
};
