#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t WEEK = 7; // in days

/// 0 where the tables have no such event.
std::int32_t Group() {
    const std::vector<DesignRow> events = DesignTable("RankEventGroup", "ranking_event");
    return events.empty() ? 0 : std::int32_t(events.front()["ranking_event_group_id"]);
}

/// They come as presents, since the replies tell no new counts.
std::vector<RewardResult> GiveAll(Player& player, const DesignRow& reward) {
    constexpr int PLACES = 10; // of those for scores four
    std::vector<RewardResult> given;
    for (const Item& item : ItemsIn(reward, "reward{0:D2}_item_{1}", PLACES))
        given.push_back(GiveAsPresent(player, item));
    return given;
}

}

bool RankingEvent::Count(std::int32_t storyId, std::int32_t score, std::int64_t now, std::int32_t power) {
    if (status != OPEN)
        return false;
    bool isBest = false;
    for (const DesignRow& stage : DesignTable("RankEventGroup", "ranking_event_stages")) {
        if (stage["story_master_id"] != storyId)
            continue;
        if (GameDay(now) != gameDay)
            dailyBestScore = 0;
        gameDay = GameDay(now);
        scores[gameDay] += score;
        isBest = score > bestScore;
        bestPower = isBest ? power : bestPower;
        bestScore = std::max(bestScore, score);
        dailyBestScore = std::max(dailyBestScore, score);
        exPoints += std::int32_t(stage["ex_pt_min"]);
        NoteEarned(now);
        isEarnedKnown = true;
    }
    return isBest;
}

void RankingEvent::KeepParty(Player& player, std::int32_t partyId) {
    const PartyInfo& party = player.Get<Parties>().Find(partyId);
    bestPartyName = party.partyName;
    bestParty = RealParty(player, party);
}

std::int64_t RankingEvent::MondayOf(std::int64_t gameDay) {
    constexpr std::int64_t FIRST = 4; // the first of all game days was a Thursday
    return gameDay - (gameDay - FIRST) % WEEK;
}

RankingEvent& RankingEvent::Of(Player& player) {
    RankingEvent& event = player.Get<RankingEvent>();
    const std::int64_t current = MondayOf(GameDay(player.Now()));
    if (event.monday == current)
        return event;
    if (!std::exchange(event.isEarnedKnown, false))
        event.NoteEarned(BeginOfDay(event.monday + WEEK) - 1);
    for (const auto& [id, reward] : std::exchange(event.earned, {}))
        if (!event.received.contains(id))
            GiveAll(player, DesignRow(reward));
    event.monday = current;
    event.received.clear();
    event.bestScore = event.bestPower = event.dailyBestScore = event.exPoints = 0;
    event.bestPartyName = {};
    event.bestParty.clear();
    return event;
}

bool RankingEvent::HasScoreReward(std::int64_t now) const {
    return monday == MondayOf(GameDay(now)) &&
           std::ranges::any_of(DesignTable("RankEventGroup", "ranking_event_point_reward"),
                               [&](const DesignRow& reward) { return HasEarned(reward, now); });
}

bool RankingEvent::HasEarned(const DesignRow& reward, std::int64_t now) const {
    return status != CLOSED && reward["reward_point_num"] <= Score(WHOLE_EVENT, now) &&
           !received.contains(std::int32_t(reward["reward_id"]));
}

void RankingEvent::NoteEarned(std::int64_t now) {
    for (const DesignRow& reward : DesignTable("RankEventGroup", "ranking_event_point_reward"))
        if (HasEarned(reward, now))
            earned.try_emplace(std::int32_t(reward["reward_id"]), reward.ToJson());
}

std::int64_t RankingEvent::Score(std::int64_t day, std::int64_t now) const {
    const std::int64_t current = MondayOf(GameDay(now));
    const std::int64_t first = day == WHOLE_EVENT ? current : day == LAST_EVENT ? current - WEEK : day;
    const std::int64_t length = day == WHOLE_EVENT || day == LAST_EVENT ? WEEK : 1;
    std::int64_t score = pace * std::clamp<std::int64_t>(now - BeginOfDay(first), 0, length * DAY) / (WEEK * DAY);
    for (auto known = scores.lower_bound(first); known != scores.end() && known->first < first + length; ++known)
        score += known->second;
    return score;
}

RankingEventInfo RankingEvent::Info(std::int64_t now) const {
    const std::int32_t group = status == CLOSED ? 0 : Group();
    return {.rankingEventGroupId = group,
            .status = group == 0 ? CLOSED : status,
            .totalScore = Score(WHOLE_EVENT, now),
            .dailyScore = Score(GameDay(now), now),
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
    constexpr std::uint8_t BY_TOTAL_SCORE = 1, BY_DAILY_SCORE = 2;
    if (request.rankingType != BY_TOTAL_SCORE && request.rankingType != BY_DAILY_SCORE)
        throw Refusal{StatusCode::ERROR_ILLEGAL_RANKING_TYPE};
    return request.rankingType == BY_TOTAL_SCORE ? RankingEvent::WHOLE_EVENT : GameDay(now) - request.prevDay;
}

std::vector<Player*> RankingOf(World& world, std::int64_t day) {
    return Ranking(world, [&](Player& player) { return player.Get<RankingEvent>().Score(day, world.Now()); });
}

/// From 1 on; -1 without a score.
std::int32_t PlaceOf(World& world, Player& player, std::int64_t day) {
    const std::vector<Player*> ranking = RankingOf(world, day);
    return player.Get<RankingEvent>().Score(day, world.Now()) > 0
               ? std::int32_t(std::ranges::find(ranking, &player) - ranking.begin()) + 1
               : -1;
}

std::int64_t ReceiptFor(std::int64_t day, std::int64_t now) {
    return day == RankingEvent::LAST_EVENT ? -RankingEvent::MondayOf(GameDay(now)) : day;
}

/// What the player's place on that day brings: the first row that reaches down to it, by its number or by percentage.
std::optional<DesignRow> RewardFor(World& world, Player& player, std::int64_t day) {
    constexpr std::int64_t WHOLE = -1, ALL = 100;
    const std::int64_t dayId = day == RankingEvent::LAST_EVENT ? WHOLE : day - RankingEvent::MondayOf(day) + 1;
    const std::int64_t place = PlaceOf(world, player, day), players = std::ssize(RankingOf(world, day));
    for (const DesignRow& reward : DesignTable("RankEventGroup", "ranking_event_ranking_reward")) {
        const std::int64_t last = reward["reward_receive_runk_num"];
        const bool isReached =
            last > 0 ? place <= last : place * ALL <= reward["reward_receive_runk_percent_num"] * players;
        if (place > 0 && isReached && reward["day_id"] == dayId && reward["ranking_event_group_id"] == Group())
            return reward;
    }
    return {};
}

/// Those for a day and for a whole event are paid once it is over.
bool IsPaidOut(World& world, Player& player, std::int64_t day) {
    const RankingEvent& event = RankingEvent::Of(player);
    return event.status != RankingEvent::CLOSED && !event.paidRankings.contains(ReceiptFor(day, world.Now())) &&
           RewardFor(world, player, day);
}

GetRankingEventInfoResponse GetInfo(World& world, Player& player, const GetRankingEventInfoRequest&) {
    const std::int64_t now = world.Now(), today = GameDay(now);
    GetRankingEventInfoResponse reply;
    RankingEventInfo& info = reply.rankingEventInfo;
    info = RankingEvent::Of(player).Info(now);
    info.totalRank = PlaceOf(world, player, RankingEvent::WHOLE_EVENT);
    info.dailyRank = PlaceOf(world, player, today);
    info.totalRankUpdatedAt = info.dailyRankUpdatedAt = now;
    info.totalRankRewardReceivableFlg = IsPaidOut(world, player, RankingEvent::LAST_EVENT);
    if (info.totalRankRewardReceivableFlg)
        info.totalRank = PlaceOf(world, player, RankingEvent::LAST_EVENT); // which the client tells with it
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
    reply.myScore = player.Get<RankingEvent>().Score(day, world.Now());
    reply.aggregateDate = world.Now();
    const DesignRow event = FirstDesign("RankEventGroup", "ranking_event");
    const std::string borders = day == RankingEvent::WHOLE_EVENT ? "total_border" : "daily_border";
    const std::vector<Player*> ranking = RankingOf(world, day);
    const std::array scores{&reply.border1Score, &reply.border2Score, &reply.border3Score, &reply.border4Score,
                            &reply.border5Score};
    for (std::size_t i = 0; i < scores.size(); i++) {
        constexpr std::int64_t ALL = 100;
        const std::int64_t percent = event[borders + std::to_string(i + 1)];
        if (percent < 1) // no such border
            continue;
        const std::size_t last =
            std::max<std::size_t>(ranking.size() * std::size_t(std::min(percent, ALL)) / ALL, 1) - 1;
        *scores[i] = ranking[last]->Get<RankingEvent>().Score(day, world.Now());
    }
    return reply;
}

GetRankingEventTopRankingResponse GetTop(World& world, Player&, const GetRankingEventTopRankingRequest& request) {
    const std::int64_t day = DayOf(request, world.Now());
    std::vector<RankingEventRankingEntry> entries;
    const DesignRow event = FirstDesign("RankEventGroup", "ranking_event");
    const std::int64_t listed = event[day == RankingEvent::WHOLE_EVENT ? "total_top_rank" : "daily_top_rank"];
    for (Player* const player : RankingOf(world, day)) {
        if (std::int64_t(entries.size()) == listed || player->Get<RankingEvent>().Score(day, world.Now()) <= 0)
            break;
        const auto info = Describe<UserInfo>(*player, world.Now());
        const auto place = std::int32_t(entries.size()) + 1;
        entries.push_back({.orderNumber = place,
                           .orderIndex = place,
                           .score = player->Get<RankingEvent>().Score(day, world.Now()),
                           .playerName = info.playerName,
                           .zlv = info.zlv,
                           .characterId = info.characterId,
                           .charaLevel = info.charaLevel,
                           .charaRank = info.charaRank});
    }
    return PageOf(entries, request.page, &GetRankingEventTopRankingResponse::entryList);
}

/// They wear less than `ShownParty` says: a page of several parties must fit into one reply.
std::vector<BattleCharacterInfo> LightlyDressed(std::vector<BattleCharacterInfo> party) {
    constexpr std::int32_t PARTS = 6;
    for (BattleCharacterInfo& member : party)
        for (std::int32_t part = 0; part < PARTS; part++)
            if ((part + member.partyMemberId) % 3 == 0)
                member.equipmentInfoList.push_back({.equipmentId = part + 1 + (member.partyMemberId < 2 ? PARTS : 0),
                                                    .slot1AbilityId = 100'001,
                                                    .slot1Effect1Param = 60});
    return party;
}

GetRankingEventBestScoreRankingResponse GetBest(World& world, Player&,
                                                const GetRankingEventBestScoreRankingRequest& request) {
    const std::int64_t monday = RankingEvent::MondayOf(GameDay(world.Now()));
    const auto best = [monday](Player& player) { // rivals make theirs each week
        const RankingEvent& event = player.Get<RankingEvent>();
        return event.monday == monday || event.pace > 0 ? event.bestScore : 0;
    };
    constexpr std::size_t LISTED = 10, PAGE = 5; // whole parties are long
    std::vector<RankingEventBestScoreRankingEntry> entries;
    for (Player* const player : Ranking(world, best)) {
        if (entries.size() == LISTED || best(*player) <= 0)
            break;
        const auto place = std::int32_t(entries.size()) + 1;
        const RankingEvent& event = player->Get<RankingEvent>();
        entries.push_back(
            {.orderNumber = place,
             .orderIndex = place,
             .bestScore = best(*player),
             .playerName = player->Get<Profile>().name,
             .partyName = event.bestPartyName,
             .totalPower = event.bestPower,
             .battleCharacterList = IsReal(player->Uid()) ? event.bestParty : LightlyDressed(RivalParty(*player))});
    }
    return PageOf(entries, request.page, &GetRankingEventBestScoreRankingResponse::entryList, PAGE);
}

/// All rewards, or none.
GetRankingEventTotalScoreRewardResponse TakeRewards(Player& player,
                                                    const GetRankingEventTotalScoreRewardRequest& request) {
    RankingEvent& event = player.Get<RankingEvent>();
    if (event.status == RankingEvent::CLOSED)
        throw Refusal{StatusCode::ERROR_NO_CURRENT_RANKING_EVENT};
    if (event.monday != RankingEvent::MondayOf(GameDay(player.Now()))) // he still looks at the last one
        throw Refusal{StatusCode::ERROR_RANKING_EVENT_OUT_OF_TERM};
    std::vector<DesignRow> rewards;
    for (const std::int32_t id : request.rewardIdList) {
        const auto earned = event.earned.find(id);
        rewards.push_back(earned == event.earned.end()
                              ? FindDesign("RankEventGroup", "ranking_event_point_reward", "reward_id", id)
                              : DesignRow(earned->second));
        if (event.received.contains(id) || std::ranges::count(request.rewardIdList, id) > 1)
            throw Refusal{StatusCode::ERROR_RANKING_EVENT_REWARD_GAIN_SETTLED};
        if (rewards.back()["reward_point_num"] > event.Score(RankingEvent::WHOLE_EVENT, player.Now()))
            throw Refusal{StatusCode::ERROR_RANKING_EVENT_LACK_OF_SCORE};
    }
    GetRankingEventTotalScoreRewardResponse reply;
    for (const DesignRow& reward : rewards) {
        event.received.insert(std::int32_t(reward["reward_id"]));
        for (const RewardResult& given : GiveAll(player, reward))
            reply.gainedRewardItemList.push_back(
                {.item = given.item}); // the client says of all missions' where they are
    }
    return reply;
}

GetRankingEventRankingRewardResponse TakeRankReward(World& world, Player& player,
                                                    const GetRankingEventRankingRewardRequest& request) {
    const std::int64_t day = request.isDaily ? GameDay(world.Now()) - 1 : RankingEvent::LAST_EVENT;
    if (!IsPaidOut(world, player, day))
        throw Refusal{StatusCode::ERROR_RANKING_EVENT_OUT_OF_REWARD_TERM};
    GetRankingEventRankingRewardResponse reply;
    player.Get<RankingEvent>().paidRankings.insert(ReceiptFor(day, world.Now()));
    reply.gainedRewardItemList = GiveAll(player, *RewardFor(world, player, day));
    return reply;
}

}

bool HasRankReward(World& world, Player& player) {
    return IsPaidOut(world, player, RankingEvent::LAST_EVENT) || IsPaidOut(world, player, GameDay(world.Now()) - 1);
}

void AddRankingEventReplies(Replies& replies) {
    replies.On(GetInfo);
    replies.On(GetPlace);
    replies.On(GetTop);
    replies.On(GetBest);
    replies.On(TakeRankReward);
    replies.On(TakeRewards);
    replies.On([](Player& player, const GetReceivedTotalScoreRewardListRequest&) {
        const std::set<std::int32_t>& received = player.Get<RankingEvent>().received;
        GetReceivedTotalScoreRewardListResponse reply;
        reply.receivedRewardIdList.assign(received.begin(), received.end());
        return reply;
    });
}

}
