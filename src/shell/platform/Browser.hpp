#pragma once

#include "engine/core/Routine.hpp"

#include <string>

/// The device's browser, outside the game.
struct Browser {
    /// Addresses come from servers and pages: only those of web pages are opened, others are logged.
    static void Open(const std::string& address);
    /// One that the settings name, such as "terms". Each is written in Japanese and in English.
    static void OpenPage(const std::string& name);
    /// The device couldn't open it.
    static Routine TellNotOpened(std::string address);
    static bool IsWebAddress(const std::string& address);
};
