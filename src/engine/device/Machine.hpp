#pragma once

#include "engine/device/Program.hpp"
#include "engine/device/Reminder.hpp"

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct Device;

/// The computer on which the game runs, in place of a phone. The device becomes what the computer is, and what it is to
/// do beside the app the desktop does.
class Machine {
public:
    explicit Machine(Device& device);

    /// As its owner has set it, such as "fr-CA". Empty when he hasn't.
    static std::string Culture();

    /// Whether a network leads to whom the game talks to.
    std::function<bool()> hasNetwork = [] { return true; };

    /// A browser that ends later has shown its page, whatever it says: some run until they are closed.
    std::chrono::seconds timeToFail{5};

    /// After each frame.
    void Serve();

private:
    void LookAround();
    void OpenPages();
    void SetReminders();

    Device& device;
    std::chrono::steady_clock::time_point nextLook{};
    bool hadNetwork = true, hadMemory = true;
    struct Page {
        std::string address;
        Program browser;
        std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    };
    std::vector<Page> pages; // while their browsers run
    std::optional<Program> scheduler;
    std::vector<Reminder> reminders; // that the desktop knows of
};
