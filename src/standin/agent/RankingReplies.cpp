#include "protocol/messages/online/RankingMessages.hpp"

#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Neighbours.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// Who has points of a season, the best first.
std::vector<UserRankingInfo> RankPlayers(World& world, std::int32_t season) {
    Rating::EnterSeason(world);
    const auto points = [season](Player& player) { return player.Get<Rating>().PointsIn(season); };
    std::vector<UserRankingInfo> ranking;
    for (Player* const player : Ranking(world, points)) {
        if (points(*player) <= 0)
            continue;
        UserRankingInfo& place = ranking.emplace_back();
        place.userInfo = Describe<UserInfo>(*player, world.Now());
        place.userInfo.ratingPoint = points(*player);
        place.userInfo.playerRank = Rating::RankOf(place.userInfo.ratingPoint);
        place.ranking = std::int32_t(ranking.size());
    }
    return ranking;
}

template <class Reply, int SEASONS_AGO, class Request>
Reply GetTop(World& world, Player&, const Request& request) {
    constexpr std::int32_t PAGE = 20;
    const std::vector<UserRankingInfo> ranking = RankPlayers(world, Rating::CurrentSeason(world.Now()) - SEASONS_AGO);
    const auto count = std::int32_t(ranking.size()), begin = std::clamp((request.page - 1) * PAGE, 0, count),
               end = std::min(begin + PAGE, count);
    Reply reply;
    reply.rankingUserList.assign(ranking.begin() + begin, ranking.begin() + end);
    reply.page = request.page;
    reply.pageSize = PAGE;
    reply.isNextPage = end < count;
    return reply;
}

auto FindPlace(const std::vector<UserRankingInfo>& ranking, const Player& player) {
    return std::ranges::find(ranking, player.Uid(), [](const UserRankingInfo& place) { return place.userInfo.userId; });
}

/// The player among those next to him.
template <class Reply, int SEASONS_AGO, class Request>
Reply GetPlace(World& world, Player& player, const Request&) {
    constexpr std::ptrdiff_t NEAR = 5;
    const std::vector<UserRankingInfo> ranking = RankPlayers(world, Rating::CurrentSeason(world.Now()) - SEASONS_AGO);
    const auto place = FindPlace(ranking, player);
    if (place == ranking.end())
        throw Refusal{StatusCode::ERROR_RANKING_PLAYER_NO_ENTRY};
    Reply reply;
    reply.rankingUserList.assign(place - std::min(NEAR, place - ranking.begin()),
                                 place + std::min(NEAR, ranking.end() - place));
    return reply;
}

GetOldRankingResponse GetOld(World& world, Player& player, const GetOldRankingRequest& request) {
    const std::int16_t current = Rating::CurrentSeason(world.Now());
    if (request.seasonId < 1 || request.seasonId > current)
        throw Refusal{StatusCode::ERROR_RATING_SEASON_NOT_MATCH};
    if (request.seasonId == current) // until the next one begins
        throw Refusal{StatusCode::ERROR_RANKING_AGGREGATE_UNFINISHED};
    constexpr std::size_t LEADERS = 3;
    GetOldRankingResponse reply;
    reply.rankingUserList = RankPlayers(world, request.seasonId);
    if (reply.rankingUserList.empty())
        throw Refusal{StatusCode::ERROR_RANKING_NO_ENTRY};
    if (const auto place = FindPlace(reply.rankingUserList, player); place != reply.rankingUserList.end())
        reply.playerRankingInfo = *place;
    reply.rankingUserList.resize(std::min(reply.rankingUserList.size(), LEADERS));
    return reply;
}

/// Whoever asks has seen what he got.
GetPrevSeasonRewardResponse TellRewards(Player& player, const GetPrevSeasonRewardRequest&) {
    player.Get<Rating>().toldSeason = player.Get<Rating>().paidSeason;
    GetPrevSeasonRewardResponse reply;
    reply.prevSeasonReward = Rating::RankRewards();
    reply.prevSeasonRankingReward = Rating::PlaceRewards();
    return reply;
}

}

void AddRankingReplies(Replies& replies) {
    replies.On(GetTop<GetTopRankingResponse, 0, GetTopRankingRequest>);
    replies.On(GetTop<GetPrevTopRankingResponse, 1, GetPrevTopRankingRequest>);
    replies.On(GetPlace<GetPlayerRankingResponse, 0, GetPlayerRankingRequest>);
    replies.On(GetPlace<GetPrevPlayerRankingResponse, 1, GetPrevPlayerRankingRequest>);
    replies.On(GetOld);
    replies.On(TellRewards);
}

}
