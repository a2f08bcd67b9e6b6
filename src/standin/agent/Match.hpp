#pragma once

#include "engine/math/Fields.hpp"

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>

namespace StandIn {

/// How a player looks for an opponent. Who waits gets the reply to his request later.
struct Match {
    using Room = std::pair<std::uint16_t, std::int32_t>; // with the command that looks there
    std::optional<Room> room;
    std::int64_t host = 0;     // who was asked to play, by his token
    std::int64_t opponent = 0; // who was found, until this player wants another one
    std::int64_t requestNumber = 0;
    std::chrono::milliseconds patience{10'000}; // of a search; clients give up after 15 seconds
    std::string token;                          // what others can ask this player with
    std::int32_t tables = 0;                    // the version of which his client has been told last
    FIELDS(opponent, token, tables)             // who still plays, or waits, after the servers have begun anew

    void EndSearch() {
        room = std::nullopt;
        host = 0;
    }
};

}
