#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rewards.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

std::int32_t Group() {
    return std::int32_t(DesignTable("RankEventGroup", "ranking_event").front()["ranking_event_group_id"]);
}

}

void RankingEvent::Count(std::int32_t storyId, std::int32_t score, std::int64_t now) {
    if (status != OPEN)
        return;
    for (const DesignRow& stage : DesignTable("RankEventGroup", "ranking_event_stages")) {
        if (stage["story_master_id"] != storyId)
            continue;
        if (GameDay(now) != gameDay)
            dailyScore = dailyBestScore = 0;
        gameDay = GameDay(now);
        totalScore += score;
        dailyScore += score;
        bestScore = std::max(bestScore, score);
        dailyBestScore = std::max(dailyBestScore, score);
        exPoints += std::int32_t(stage["ex_pt_min"]);
    }
}

std::int64_t RankingEvent::DailyScore(std::int64_t now) const {
    return GameDay(now) == gameDay ? dailyScore : 0;
}

RankingEventInfo RankingEvent::Info(std::int64_t now) const {
    return {.rankingEventGroupId = status == CLOSED ? 0 : Group(),
            .status = status,
            .totalScore = totalScore,
            .dailyScore = DailyScore(now),
            .bestScore = bestScore,
            .dailyBestScore = GameDay(now) == gameDay ? dailyBestScore : 0,
            .exPt = exPoints,
            .totalRank = -1,
            .totalPercent = -1,
            .dailyRank = -1,
            .dailyPercent = -1};
}

namespace {

enum class Kind : std::uint8_t { Total = 1, Daily };

std::int64_t ScoreOf(Player& player, Kind kind, std::int64_t now) {
    const RankingEvent& event = player.Get<RankingEvent>();
    return kind == Kind::Total ? event.totalScore : event.DailyScore(now);
}

std::vector<Player*> RankingOf(World& world, Kind kind) {
    return Ranking(world, [kind, now = world.Now()](Player& player) { return ScoreOf(player, kind, now); });
}

/// From 1 on; -1 without a score.
std::int32_t PlaceOf(World& world, Player& player, Kind kind) {
    const std::vector<Player*> ranking = RankingOf(world, kind);
    return ScoreOf(player, kind, world.Now()) > 0
               ? std::int32_t(std::ranges::find(ranking, &player) - ranking.begin()) + 1
               : -1;
}

GetRankingEventInfoResponse GetInfo(World& world, Player& player, const GetRankingEventInfoRequest&) {
    GetRankingEventInfoResponse reply;
    reply.rankingEventInfo = player.Get<RankingEvent>().Info(world.Now());
    reply.rankingEventInfo.totalRank = PlaceOf(world, player, Kind::Total);
    reply.rankingEventInfo.dailyRank = PlaceOf(world, player, Kind::Daily);
    reply.rankingEventInfo.totalRankUpdatedAt = reply.rankingEventInfo.dailyRankUpdatedAt = world.Now();
    return reply;
}

GetRankingEventRankingInfoResponse GetPlace(World& world, Player& player,
                                            const GetRankingEventRankingInfoRequest& request) {
    const auto kind = Kind(request.rankingType);
    GetRankingEventRankingInfoResponse reply;
    reply.eventStatus = player.Get<RankingEvent>().status;
    reply.myOrderNumber = PlaceOf(world, player, kind);
    reply.myOrderPercent = -1;
    reply.myScore = ScoreOf(player, kind, world.Now());
    reply.aggregateDate = world.Now();
    return reply;
}

GetRankingEventTopRankingResponse GetTop(World& world, Player&, const GetRankingEventTopRankingRequest& request) {
    const auto kind = Kind(request.rankingType);
    std::vector<RankingEventRankingEntry> entries;
    for (Player* const player : RankingOf(world, kind)) {
        const auto info = Describe<UserInfo>(*player, world.Now());
        const auto place = std::int32_t(entries.size()) + 1;
        entries.push_back({.orderNumber = place,
                           .orderIndex = place,
                           .score = ScoreOf(*player, kind, world.Now()),
                           .playerName = info.playerName,
                           .zlv = info.zlv,
                           .characterId = info.characterId,
                           .charaLevel = info.charaLevel,
                           .charaRank = info.charaRank});
    }
    return PageOf(entries, request.page, &GetRankingEventTopRankingResponse::entryList);
}

GetRankingEventBestScoreRankingResponse GetBest(World& world, Player&,
                                                const GetRankingEventBestScoreRankingRequest& request) {
    const auto best = [](Player& player) { return player.Get<RankingEvent>().bestScore; };
    std::vector<RankingEventBestScoreRankingEntry> entries;
    for (Player* const player : Ranking(world, best)) {
        const auto info = Describe<UserInfo>(*player, world.Now());
        const auto place = std::int32_t(entries.size()) + 1;
        entries.push_back(
            {.orderNumber = place,
             .orderIndex = place,
             .bestScore = best(*player),
             .playerName = info.playerName,
             .battleCharacterList = {
                 {.characterId = info.characterId, .charaLevel = info.charaLevel, .charaRank = info.charaRank}}});
    }
    return PageOf(entries, request.page, &GetRankingEventBestScoreRankingResponse::entryList);
}

/// All rewards, or none.
GetRankingEventTotalScoreRewardResponse TakeRewards(Player& player,
                                                    const GetRankingEventTotalScoreRewardRequest& request) {
    RankingEvent& event = player.Get<RankingEvent>();
    if (event.status == RankingEvent::CLOSED)
        throw Refusal{StatusCode::NO_CURRENT_RANKING_EVENT};
    std::vector<DesignRow> rewards;
    for (const std::int32_t id : request.rewardIdList) {
        rewards.push_back(FindDesign("RankEventGroup", "ranking_event_point_reward", "reward_id", id));
        if (event.received.contains(id))
            throw Refusal{StatusCode::RANKING_EVENT_REWARD_GAIN_SETTLED};
        if (rewards.back()["reward_point_num"] > event.totalScore)
            throw Refusal{StatusCode::RANKING_EVENT_LACK_OF_SCORE};
    }
    GetRankingEventTotalScoreRewardResponse reply;
    for (const DesignRow& reward : rewards) {
        event.received.insert(std::int32_t(reward["reward_id"]));
        const Item item = ItemIn(reward, "reward01_item_type", "reward01_item_id", "reward01_item_num");
        Give(player, item);
        reply.gainedRewardItemList.push_back({.item = item}); // clients work out the rest
    }
    return reply;
}

}

void AddRankingEventReplies(Replies& replies) {
    OnWorld(replies, GetInfo);
    OnWorld(replies, GetPlace);
    OnWorld(replies, GetTop);
    OnWorld(replies, GetBest);
    replies.On(TakeRewards);
    replies.On([](Player& player, const GetReceivedTotalScoreRewardListRequest&) {
        const std::set<std::int32_t>& received = player.Get<RankingEvent>().received;
        GetReceivedTotalScoreRewardListResponse reply;
        reply.receivedRewardIdList.assign(received.begin(), received.end());
        return reply;
    });
}

}
