#pragma once

#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "standin/agent/Promotion.hpp"

#include <limits>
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
    std::int64_t fullAt = 0, paidAt = 0;                   // the stamina
    std::vector<Zephyk::Api::OnlineBattleHistory> history; // the newest first

    /// As it was when the season changed, by the seasons. One that comes again goes on: a wrong clock was set right.
    struct Standing {
        std::int32_t points = 0, paidSeason = 0, toldSeason = 0;
        std::map<std::int32_t, std::int32_t> finished;
        Promotion promotion;
        FIELDS(points, paidSeason, toldSeason, finished, promotion)
    };
    std::map<std::int32_t, Standing> left;

    std::string offeredKey; // of a battle that the player may begin, until he does

    std::int32_t begun = 0; // battles

    /// Until its result is told, or another one begins.
    struct Battle {
        std::int32_t number = 0; // in the order in which they began, whatever the clock said
        std::string sessionKey;
        Zephyk::Api::OnlineBattleHistory opponent;
        bool isMatched = false;   // with another player, by the server itself
        bool isGivenBack = false; // its stamina
        bool isTold = false;      // as broken off, or never any more: who has won it is still to be heard
        bool isPast = false;      // others have ended since, and have built upon his streak and promotion games
        std::int32_t secured = 0; // the points of the rank that promotion games have brought since
        std::int32_t spared = 0;  // as below
        std::int64_t nonce = 0;   // with which the player's client began it
        FIELDS(number, sessionKey, opponent, isMatched, isGivenBack, isTold, isPast, secured, spared, nonce)
    };
    Battle battle;
    std::map<std::int64_t, Battle> deserted; // the last one against each that is still to be decided

    /// A battle that this player has told as won. The other one may tell the same, however late.
    struct Victory {
        std::string sharedBattleId;
        std::vector<std::int32_t> felled; // of the other one's
        Promotion promotion;              // as it was before
        std::int32_t secured = 0;         // the points of the rank that promotion games have brought since
        std::int32_t left = std::numeric_limits<std::int32_t>::max(); // the fewest that he has had since
        std::int32_t spared = 0; // what promotion games cut off a later one, and wouldn't have with less points
        FIELDS(sharedBattleId, felled, promotion, secured, left, spared)
    };
    std::map<std::int64_t, Victory> victories; // the last one over each player who has yet to tell of it
    FIELDS(points, bestPoints, wins, friendly, strength, streak, bestStreak, finished, season, paidSeason, toldSeason,
           fullAt, paidAt, history, left, offeredKey, begun, battle, deserted, victories)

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
    /// A clock that was ahead may have been set right.
    void FollowClock(std::int64_t now);
    void PayStamina(std::int64_t now);
    /// For a battle of which neither player tells: one has left before it began.
    void GiveStaminaBack(World& world);
};

}
