#pragma once

#include "standin/Player.hpp"

#include <chrono>
#include <functional>
#include <optional>

namespace StandIn {

struct Session;

/// Whether a player can be reached, and what happens if nothing else does for a while.
struct Presence {
    using Clock = std::chrono::steady_clock;

    Session* session = nullptr; // the newest one; none while he is away
    struct Postponed {
        Clock::time_point due;
        std::function<void()> action;
    };
    std::optional<Postponed> postponed;

    /// In place of an earlier one.
    void Postpone(std::chrono::milliseconds wait, std::function<void()> action) {
        postponed = {Clock::now() + wait, std::move(action)};
    }
    /// False when there is none, or it has happened.
    bool CallBack() { return std::exchange(postponed, std::nullopt).has_value(); }
};

}
