#pragma once

#include "protocol/messages/online/RatingMessages.hpp"

namespace StandIn {

/// The games that decide whether a player moves up to a guarded rank.
struct Promotion {
    bool isRunning = false;
    std::vector<Zephyk::Api::BattleResultForZephykApi> results; // so far, the oldest first
    FIELDS(isRunning, results)
};

}
