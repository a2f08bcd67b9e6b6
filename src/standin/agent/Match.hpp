#pragma once

#include "engine/math/Fields.hpp"
#include "standin/Presence.hpp"

#include <chrono>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace StandIn {

/// How a player looks for an opponent. Who waits gets the reply to his request later.
struct Match {
    using Room = std::pair<std::uint16_t, std::int32_t>; // with the command that looks there
    std::optional<Room> room;
    std::int64_t host = 0;     // who was asked to play, by his token
    std::int64_t opponent = 0; // who was found, until this player wants another one
    std::int64_t meeting = 0;  // of both, a new one each time
    int ways = 0;              // on which he has told that opponent to reach him
    std::int64_t requestNumber = 0;
    bool hasWaited = false; // for long enough to take whoever there is
    /// Who was to meet him lately. Who has really fought him since isn't among them.
    std::multimap<std::int64_t, Presence::Clock::time_point> missed;
    std::vector<Presence::Clock::time_point> told; // when his client wrote to others' lately
    std::chrono::milliseconds patience{10'000};    // of a search; clients give up after 15 seconds
    std::string token;                             // what others can ask this player with
    std::int32_t tables = 0;                       // the version of which his client has been told last
    FIELDS(opponent, meeting, token, tables)       // who still plays, or waits, after the servers have begun anew

    void EndSearch() {
        room = std::nullopt;
        host = 0;
    }
};

}
