#pragma once

#include <cstdint>

namespace StandIn {

/// The game days on which a player came. A gap begins the bonus for those who come back.
struct Logins {
    std::int64_t lastDay = 0;
    std::int32_t total = 0, inARow = 0;
    std::int32_t sinceReturn = 0; // 0: never away for long
    FIELDS(lastDay, total, inARow, sinceReturn)
};

}
