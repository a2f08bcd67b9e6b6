#pragma once

#include <string>

/// Tells the attribution service about the player, who must have agreed to it. Before that, nothing leaves the device.
struct NvAdjust {
    static constexpr const char* AdjustTutorial = "qo3tvn"; // the first steps are done

    static void Init();
    static void TrackEvent(const std::string& event);
    static void AddSessionCallbackParameter(const std::string& key, const std::string& value);
};
