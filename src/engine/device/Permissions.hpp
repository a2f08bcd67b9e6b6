#pragma once

#include <functional>
#include <set>
#include <string>

/// What the player lets the app do on the device, by the system's names.
struct Permissions {
    std::set<std::string> granted;
    std::function<bool(const std::string& name)> answer = [](const std::string&) { return false; }; // the player's
    bool isSettingShown = false; // the app's page in the system's settings, where he can change his mind

    bool IsPermission(const std::string& name) const { return granted.contains(name); }
    void ShowPermissionDialog(const std::string& name) {
        if (answer(name))
            granted.insert(name);
    }
    void ShowApplicationSetting() { isSettingShown = true; }
};
