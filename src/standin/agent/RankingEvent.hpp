#pragma once

#include "protocol/messages/story/RankingEventMessages.hpp"

#include <map>
#include <set>

namespace StandIn {

class Player;
class World;

/// How a player stands in the ranking event, which begins anew every Monday.
struct RankingEvent {
    static constexpr std::int32_t CLOSED = -1, OPEN = 2;
    static constexpr std::int64_t WHOLE_EVENT = 0, LAST_EVENT = -1; // in place of a game day

    std::int32_t status = OPEN;
    std::map<std::int64_t, std::int64_t> scores; // by game day
    std::int64_t gameDay = 0;                    // of the last battle
    std::int64_t monday = 0;                     // of the event that the rest is about
    std::int32_t bestScore = 0, dailyBestScore = 0, exPoints = 0;
    std::int32_t bestPower = 0;          // of the party that made the best score
    Zephyk::Api::String10 bestPartyName; // as it was then
    std::vector<Zephyk::Api::BattleCharacterInfo> bestParty;
    std::int32_t pace = 0;               // of a rival, who never tires: the points that he makes in a week
    std::set<std::int32_t> received;     // the rewards for scores, by their ids
    std::map<std::int32_t, Json> earned; // those that are due, as the tables had them when his points reached them
    bool isEarnedKnown = false;          // or he last fought before they were kept
    std::set<std::int64_t> paidRankings; // whose reward the player has: game days, and below 0 the Mondays of events
    FIELDS(status, scores, gameDay, monday, bestScore, dailyBestScore, exPoints, bestPower, bestPartyName, bestParty,
           pace, received, earned, isEarnedKnown, paidRankings)

    /// As it is this week. What his points had earned in an earlier one, and he never took, comes as presents.
    static RankingEvent& Of(Player& player);
    /// After a battle that was won. Those of other stories don't count. True for a new best score.
    bool Count(std::int32_t storyId, std::int32_t score, std::int64_t now, std::int32_t power = 0);
    /// What others see of the best score.
    void KeepParty(Player& player, std::int32_t partyId);
    /// Without the place among others.
    Zephyk::Api::RankingEventInfo Info(std::int64_t now) const;
    std::int64_t Score(std::int64_t day, std::int64_t now) const;
    /// Points have earned something that he hasn't taken.
    bool HasScoreReward(std::int64_t now) const;
    static std::int64_t MondayOf(std::int64_t gameDay);

private:
    bool HasEarned(const DesignRow& reward, std::int64_t now) const;
    void NoteEarned(std::int64_t now);
};

/// His place yesterday, or in the last event, has earned something that he hasn't been given.
bool HasRankReward(World& world, Player& player);

}
