#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Promotion.hpp"
#include "standin/agent/Rating.hpp"

#include <algorithm>
#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

using enum ItemCategory::Type;
constexpr std::int32_t OLD_BELLS = 2;

}

std::int16_t Rating::CurrentSeason(std::int64_t now) {
    std::int64_t current = 0;
    for (const DesignRow& season : DesignTable("RatingGroup", "rating_battle_season"))
        if (season.Time("begin_date") <= now)
            current = std::max(current, season["season_id"]); // older ones may be gone
    return static_cast<std::int16_t>(current);
}

std::int16_t Rating::EnterSeason(World& world) {
    const std::int16_t current = CurrentSeason(world.Now());
    for (Player& player : std::views::values(world.Players())) {
        Rating& rating = player.Get<Rating>();
        for (; rating.season != 0 && rating.season < current; rating.season++) {
            player.Get<Promotion>() = {};
            if (rating.points > 0) {
                rating.finished[rating.season] = rating.points;
                rating.points = std::max(rating.points / 2, rating.strength);
            }
        }
        rating.season = std::max<std::int32_t>(rating.season, current);
    }
    return current;
}

std::int32_t Rating::PointsIn(std::int32_t wanted) const {
    const auto end = finished.find(wanted);
    return wanted == season ? points : end == finished.end() ? -1 : end->second;
}

std::vector<SeasonReward> Rating::RankRewards() {
    std::vector<SeasonReward> rewards;
    for (const DesignRow& design : DesignTable("RatingGroup", "rating_battle_rank")) {
        const auto rank = static_cast<std::int32_t>(design["battle_rank"]);
        rewards.push_back({rank, rank, {{STONE, 0, 5 * rank}, {EXCHANGE, OLD_BELLS, rank}}});
    }
    std::ranges::reverse(rewards); // the best first
    return rewards;
}

std::vector<SeasonReward> Rating::PlaceRewards() {
    return {{1, 1, {{STONE, 0, 50}, {EXCHANGE, OLD_BELLS, 30}}},
            {2, 10, {{STONE, 0, 30}, {EXCHANGE, OLD_BELLS, 20}}},
            {11, 30, {{STONE, 0, 20}, {EXCHANGE, OLD_BELLS, 10}}},
            {31, 100, {{STONE, 0, 10}, {EXCHANGE, OLD_BELLS, 5}}}};
}

std::vector<TrendCharacter> Rating::Favourites(std::int32_t season) {
    constexpr std::int16_t POINTS = 0, MATERIALS = 1;
    const auto favourite = [season](std::int32_t n) { return Characters::OfCast(5 * season + 9 * n); };
    return {{favourite(0), POINTS, 5}, {favourite(1), POINTS, 5}, {favourite(2), MATERIALS, 2}};
}

namespace {

/// From 1 on; 0 without points.
std::int32_t PlaceIn(World& world, Player& player, std::int32_t season) {
    if (player.Get<Rating>().PointsIn(season) <= 0)
        return 0;
    const auto ranking = Ranking(world, [season](Player& other) { return other.Get<Rating>().PointsIn(season); });
    return std::int32_t(std::ranges::find(ranking, &player) - ranking.begin()) + 1;
}

std::vector<RewardResult> RewardFor(std::int32_t reached, const std::vector<SeasonReward>& rewards) {
    std::vector<RewardResult> gained;
    for (const SeasonReward& reward : rewards)
        if (reward.minRank <= reached && reached <= reward.maxRank)
            for (const Item& item : reward.rewardList)
                gained.push_back({StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_PBOX, item, {}});
    return gained;
}

/// Each season is paid once, with presents, also to who came back only after the next one. The player is told of the
/// previous one until he has seen that.
void EndSeasons(World& world, Player& player, RatingTopInfoResponse& reply) {
    Rating& rating = player.Get<Rating>();
    RatingTopInfoResponse older; // only their presents tell of them
    for (const auto& [season, points] : rating.finished) {
        if (season <= rating.toldSeason)
            continue;
        RatingTopInfoResponse& told = season == reply.prevSeasonId ? reply : older;
        told.prevRank = Rating::RankOf(points);
        told.prevSeasonRanking = PlaceIn(world, player, season);
        told.prevSeasonReward = RewardFor(told.prevRank, Rating::RankRewards());
        told.prevSeasonRankingReward = RewardFor(told.prevSeasonRanking, Rating::PlaceRewards());
        if (season <= rating.paidSeason)
            continue;
        rating.paidSeason = season;
        for (const auto& rewards : {told.prevSeasonReward, told.prevSeasonRankingReward})
            for (const RewardResult& reward : rewards)
                player.Get<Presents>().Add(reward.item);
    }
}

RatingTopInfoResponse GetTopInfo(World& world, Player& player, const RatingTopInfoRequest&) {
    const std::int16_t seasonId = Rating::EnterSeason(world);
    const DesignRow season = FindDesign("RatingGroup", "rating_battle_season", "season_id", seasonId);
    Rating& rating = player.Get<Rating>();
    rating.GiveStaminaBack();
    RatingTopInfoResponse reply;
    reply.seasonEnableFlag = player.Now() < season.Time("end_date"); // the next one may begin a little later
    reply.seasonNameId = static_cast<std::int16_t>(season["season_name_id"]);
    reply.seasonId = seasonId;
    reply.prevSeasonId = static_cast<std::int16_t>(reply.seasonId - 1);
    reply.beginDate = season.Time("begin_date");
    reply.endDate = season.Time("end_date");
    reply.rp = rating.points;
    reply.rank = Rating::RankOf(rating.points);
    reply.bestRp = rating.bestPoints;
    reply.bestRank = Rating::RankOf(rating.bestPoints);
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    reply.winningStreakNum = rating.streak;
    reply.bestWinningStreakNum = rating.bestStreak;
    reply.promotionBattleStatus = player.Get<Promotion>().isRunning;
    reply.promotionBattleWltab = player.Get<Promotion>().results;
    reply.seasonRanking = PlaceIn(world, player, seasonId);
    reply.seasonReward = Rating::RankRewards();
    reply.seasonRankingReward = Rating::PlaceRewards();
    reply.trendCharacter = Rating::Favourites(seasonId);
    EndSeasons(world, player, reply);
    return reply;
}

}

void AddSeasonReplies(Replies& replies) {
    replies.On(GetTopInfo);
}

}
