#pragma once

#include "engine/math/Fields.hpp"

#include <cstdint>
#include <map>
#include <utility>

namespace StandIn {

/// What a player has paid for while the servers' clock was behind, by its id. Its time begins once that is right.
struct EarlyPayments {
    std::map<std::int32_t, std::int64_t> paidAt; // Unix milliseconds, by that clock
    std::int64_t latest = 0;                     // at which the player has been there
    FIELDS(paidAt, latest)

    void Note(std::int32_t id, std::int64_t now) {
        if (now < latest)
            paidAt[id] = now;
        else
            paidAt.erase(id);
    }

    /// Calls `extend` with each id whose time begins now, and with how much it has lost.
    void FollowClock(std::int64_t now, const auto& extend) {
        if (now < latest)
            return;
        latest = now;
        for (const auto& [id, paid] : std::exchange(paidAt, {}))
            extend(id, now - paid);
    }
};

}
