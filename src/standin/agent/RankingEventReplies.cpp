#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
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
            dailyBestScore = 0;
        gameDay = GameDay(now);
        scores[WHOLE_EVENT] += score;
        scores[gameDay] += score;
        bestScore = std::max(bestScore, score);
        dailyBestScore = std::max(dailyBestScore, score);
        exPoints += std::int32_t(stage["ex_pt_min"]);
    }
}

std::int64_t RankingEvent::Score(std::int64_t day) const {
    const auto known = scores.find(day);
    return known == scores.end() ? 0 : known->second;
}

RankingEventInfo RankingEvent::Info(std::int64_t now) const {
    return {.rankingEventGroupId = status == CLOSED ? 0 : Group(),
            .status = status,
            .totalScore = Score(WHOLE_EVENT),
            .dailyScore = Score(GameDay(now)),
            .bestScore = bestScore,
            .dailyBestScore = GameDay(now) == gameDay ? dailyBestScore : 0,
            .exPt = exPoints,
            .totalRank = -1,
            .totalPercent = -1,
            .dailyRank = -1,
            .dailyPercent = -1};
}

namespace {

/// The day whose ranking a request is about.
template <class Request>
std::int64_t DayOf(const Request& request, std::int64_t now) {
    constexpr std::uint8_t BY_TOTAL_SCORE = 1;
    return request.rankingType == BY_TOTAL_SCORE ? RankingEvent::WHOLE_EVENT : GameDay(now) - request.prevDay;
}

std::vector<Player*> RankingOf(World& world, std::int64_t day) {
    return Ranking(world, [day](Player& player) { return player.Get<RankingEvent>().Score(day); });
}

/// From 1 on; -1 without a score.
std::int32_t PlaceOf(World& world, Player& player, std::int64_t day) {
    const std::vector<Player*> ranking = RankingOf(world, day);
    return player.Get<RankingEvent>().Score(day) > 0
               ? std::int32_t(std::ranges::find(ranking, &player) - ranking.begin()) + 1
               : -1;
}

/// That for the whole event is paid at its end, that for a day from the next one on.
bool IsPaidOut(World& world, Player& player, std::int64_t day) {
    const RankingEvent& event = player.Get<RankingEvent>();
    const bool isOver =
        day == RankingEvent::WHOLE_EVENT ? event.status == RankingEvent::REWARD : event.status != RankingEvent::CLOSED;
    return isOver && !event.paidRankings.contains(day) && PlaceOf(world, player, day) > 0;
}

GetRankingEventInfoResponse GetInfo(World& world, Player& player, const GetRankingEventInfoRequest&) {
    const std::int64_t now = world.Now(), today = GameDay(now);
    GetRankingEventInfoResponse reply;
    RankingEventInfo& info = reply.rankingEventInfo;
    info = player.Get<RankingEvent>().Info(now);
    info.totalRank = PlaceOf(world, player, RankingEvent::WHOLE_EVENT);
    info.dailyRank = PlaceOf(world, player, today);
    info.totalRankUpdatedAt = info.dailyRankUpdatedAt = now;
    info.totalRankRewardReceivableFlg = IsPaidOut(world, player, RankingEvent::WHOLE_EVENT);
    info.dailyRankRewardReceivableFlg = IsPaidOut(world, player, today - 1);
    return reply;
}

GetRankingEventRankingInfoResponse GetPlace(World& world, Player& player,
                                            const GetRankingEventRankingInfoRequest& request) {
    const std::int64_t day = DayOf(request, world.Now());
    GetRankingEventRankingInfoResponse reply;
    reply.eventStatus = player.Get<RankingEvent>().status;
    reply.myOrderNumber = PlaceOf(world, player, day);
    reply.myOrderPercent = -1;
    reply.myScore = player.Get<RankingEvent>().Score(day);
    reply.aggregateDate = world.Now();
    return reply;
}

GetRankingEventTopRankingResponse GetTop(World& world, Player&, const GetRankingEventTopRankingRequest& request) {
    const std::int64_t day = DayOf(request, world.Now());
    std::vector<RankingEventRankingEntry> entries;
    for (Player* const player : RankingOf(world, day)) {
        const auto info = Describe<UserInfo>(*player, world.Now());
        const auto place = std::int32_t(entries.size()) + 1;
        entries.push_back({.orderNumber = place,
                           .orderIndex = place,
                           .score = player->Get<RankingEvent>().Score(day),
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

/// The item in the first place of the reward. It comes as a present, since the replies tell no new counts.
RewardResult GiveFirst(Player& player, const DesignRow& reward) {
    const Item item = ItemIn(reward, "reward01_item_type", "reward01_item_id", "reward01_item_num");
    player.Get<Presents>().Add(item);
    return {.item = item};
}

/// All rewards, or none.
GetRankingEventTotalScoreRewardResponse TakeRewards(Player& player,
                                                    const GetRankingEventTotalScoreRewardRequest& request) {
    RankingEvent& event = player.Get<RankingEvent>();
    if (event.status == RankingEvent::CLOSED)
        throw Refusal{StatusCode::ERROR_NO_CURRENT_RANKING_EVENT};
    std::vector<DesignRow> rewards;
    for (const std::int32_t id : request.rewardIdList) {
        rewards.push_back(FindDesign("RankEventGroup", "ranking_event_point_reward", "reward_id", id));
        if (event.received.contains(id))
            throw Refusal{StatusCode::ERROR_RANKING_EVENT_REWARD_GAIN_SETTLED};
        if (rewards.back()["reward_point_num"] > event.Score(RankingEvent::WHOLE_EVENT))
            throw Refusal{StatusCode::ERROR_RANKING_EVENT_LACK_OF_SCORE};
    }
    GetRankingEventTotalScoreRewardResponse reply;
    for (const DesignRow& reward : rewards) {
        event.received.insert(std::int32_t(reward["reward_id"]));
        reply.gainedRewardItemList.push_back(GiveFirst(player, reward));
    }
    return reply;
}

/// The first row that reaches down to the player's place.
GetRankingEventRankingRewardResponse TakeRankReward(World& world, Player& player,
                                                    const GetRankingEventRankingRewardRequest& request) {
    const std::int64_t day = request.isDaily ? GameDay(world.Now()) - 1 : RankingEvent::WHOLE_EVENT;
    if (!IsPaidOut(world, player, day))
        throw Refusal{StatusCode::ERROR_RANKING_EVENT_OUT_OF_REWARD_TERM};
    const std::int32_t place = PlaceOf(world, player, day);
    GetRankingEventRankingRewardResponse reply;
    for (const DesignRow& reward : DesignTable("RankEventGroup", "ranking_event_ranking_reward"))
        if (reward["ranking_event_ranking_type"] == request.isDaily && reward["reward_receive_runk_num"] >= place) {
            player.Get<RankingEvent>().paidRankings.insert(day);
            reply.gainedRewardItemList.push_back(GiveFirst(player, reward));
            return reply;
        }
    throw Refusal{StatusCode::ERROR_RANKING_EVENT_NO_REWARD};
}

}

void AddRankingEventReplies(Replies& replies) {
    OnWorld(replies, GetInfo);
    OnWorld(replies, GetPlace);
    OnWorld(replies, GetTop);
    OnWorld(replies, GetBest);
    OnWorld(replies, TakeRankReward);
    replies.On(TakeRewards);
    replies.On([](Player& player, const GetReceivedTotalScoreRewardListRequest&) {
        const std::set<std::int32_t>& received = player.Get<RankingEvent>().received;
        GetReceivedTotalScoreRewardListResponse reply;
        reply.receivedRewardIdList.assign(received.begin(), received.end());
        return reply;
    });
}

}
