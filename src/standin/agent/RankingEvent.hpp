#pragma once

#include "protocol/messages/story/RankingEventMessages.hpp"

#include <map>
#include <set>

namespace StandIn {

/// How a player stands in the ranking event. There is none until the state says so.
struct RankingEvent {
    static constexpr std::int32_t CLOSED = -1, OPEN = 2, REWARD = 4;
    static constexpr std::int64_t WHOLE_EVENT = 0; // in place of a game day

    std::int32_t status = CLOSED;
    std::map<std::int64_t, std::int64_t> scores; // by game day, and that of the whole event
    std::int64_t gameDay = 0;                    // of the last battle
    std::int32_t bestScore = 0, dailyBestScore = 0, exPoints = 0;
    std::set<std::int32_t> received;     // the rewards for scores, by their ids
    std::set<std::int64_t> paidRankings; // whose reward the player has, by game day
    FIELDS(status, scores, gameDay, bestScore, dailyBestScore, exPoints, received, paidRankings)

    /// After a battle that was won. Those of other stories don't count.
    void Count(std::int32_t storyId, std::int32_t score, std::int64_t now);
    /// Without the place among others.
    Zephyk::Api::RankingEventInfo Info(std::int64_t now) const;
    std::int64_t Score(std::int64_t day) const;
};

}
