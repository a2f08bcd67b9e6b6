#pragma once

#include "standin/Player.hpp"

namespace StandIn {

/// The game days on which a player came. A gap begins the bonus for those who come back.
struct Logins {
    std::int64_t lastDay = 0;
    std::int32_t total = 0, inARow = 0;
    std::int32_t sinceReturn = 0; // 0: never away for long
    std::int64_t returnDay = 0;
    std::map<std::int32_t, std::int32_t> inMonths, inEvents; // the days within each bonus, by its id
    std::map<std::int32_t, std::int64_t> eventBegins;        // when the latter began: their ids may come again
    FIELDS(lastDay, total, inARow, sinceReturn, returnDay, inMonths, inEvents, eventBegins)

    /// Until then there is soup for who has come back.
    std::int64_t WelcomeEnd() const {
        constexpr std::int64_t MONTH = 31;
        const std::int64_t begin = returnDay > 0 ? returnDay : lastDay - sinceReturn; // older games don't know it
        return sinceReturn > 0 ? BeginOfDay(begin + MONTH) : 0;
    }
};

}
