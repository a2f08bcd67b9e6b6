#pragma once

#include "protocol/messages/story/RankingEventMessages.hpp"

#include <set>

namespace StandIn {

/// How a player stands in the ranking event. There is none until the state says so.
struct RankingEvent {
    static constexpr std::int32_t CLOSED = -1, OPEN = 2;

    std::int32_t status = CLOSED;
    std::int64_t totalScore = 0, dailyScore = 0, gameDay = 0; // of the last battle
    std::int32_t bestScore = 0, dailyBestScore = 0, exPoints = 0;
    std::set<std::int32_t> received; // the rewards, by their ids

    /// After a battle that was won. Those of other stories don't count.
    void Count(std::int32_t storyId, std::int32_t score, std::int64_t now);
    /// Without the place among others.
    Zephyk::Api::RankingEventInfo Info(std::int64_t now) const;
    std::int64_t DailyScore(std::int64_t now) const;
};

}
