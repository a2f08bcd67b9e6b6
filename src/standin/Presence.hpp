#pragma once

#include "standin/Player.hpp"

#include <chrono>
#include <optional>

namespace StandIn {

struct Session;

/// Whether a player can be reached, and what he will be told after a while.
struct Presence {
    using Clock = std::chrono::steady_clock;

    const Session* session = nullptr; // the newest one; none while he is away
    struct Postponed {
        Clock::time_point due;
        Quillet::Runtime::ByteString message;
    };
    std::optional<Postponed> postponed;

    /// In place of an earlier one.
    template <Quillet::Runtime::ResponseType Message>
    void Postpone(const Message& message, std::chrono::milliseconds wait) {
        postponed = {Clock::now() + wait, Quillet::Runtime::ToByteString(message)};
    }
    /// False when there is none, or he has been told.
    bool CallBack() { return std::exchange(postponed, std::nullopt).has_value(); }
};

}
