#pragma once

#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

#include <map>

namespace StandIn {

class World;

/// How a player stands in the battles against others. Times are Unix milliseconds.
struct Rating {
    static constexpr std::int16_t MAX_STAMINA = 5, HEALING_SECONDS = 1800;

    std::int32_t points = 0, bestPoints = 0, wins = 0;
    std::int32_t friendly = 0; // battles against friends, which the history counts, too
    std::int32_t strength = 0; // of a rival: the points that he always comes back to
    std::int16_t streak = 0, bestStreak = 0;
    std::map<std::int32_t, std::int32_t> finished;         // the points at the end of each season that was played
    std::int32_t season = 0;                               // in which the points were won
    std::int32_t paidSeason = 0, toldSeason = 0;           // the last whose reward was sent; whose dialogs were seen
    std::int64_t fullAt = 0;                               // the stamina
    std::vector<Zephyk::Api::OnlineBattleHistory> history; // the newest first

    std::string offeredKey; // of a battle that the player may begin, until he does

    struct Battle {
        std::string sessionKey; // empty: there is none
        Zephyk::Api::OnlineBattleHistory opponent;
        bool isGivenBack = false; // its stamina
        FIELDS(sessionKey, opponent, isGivenBack)
    };
    Battle battle, friendBattle; // until the result is told, or the next of its kind begins
    FIELDS(points, bestPoints, wins, friendly, strength, streak, bestStreak, finished, season, paidSeason, toldSeason,
           fullAt, history, offeredKey, battle, friendBattle)

    /// For a battle, or one against the computer.
    static std::int32_t GainFor(Zephyk::Api::BattleResultForZephykApi result, bool isGhost);
    static std::int16_t RankOf(std::int32_t points);
    /// All players are in the season that runs, which is returned. Half of the points goes along into each new one,
    /// also for who stays away; promotion games don't.
    static std::int16_t EnterSeason(World& world);
    /// Below 0 for who wasn't there.
    std::int32_t PointsIn(std::int32_t wanted) const;

    // What a season brings, by the rank and by the place that were reached
    static std::vector<Zephyk::Api::SeasonReward> RankRewards();
    static std::vector<Zephyk::Api::SeasonReward> PlaceRewards();
    /// Whoever fights with them in that season gains more: points, and materials.
    static std::vector<Zephyk::Api::TrendCharacter> Favourites(std::int32_t season);
    /// The one that runs: they follow each other without a gap.
    static std::int16_t CurrentSeason(std::int64_t now);
    Zephyk::Api::OnlineStaminaInfo Stamina(std::int64_t now) const;
    /// For a battle of which the player hasn't told: it may never have begun.
    void GiveStaminaBack();
};

}
