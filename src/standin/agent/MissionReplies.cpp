#include "protocol/messages/growth/MissionMessages.hpp"

#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/Stamina.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int16_t NO_REWARD = -1;

/// What lies in the three places of a mission's row, each for a category of its own.
std::vector<Item> RewardsOf(const DesignRow& mission) {
    constexpr std::array CATEGORIES{ItemCategory::STONE, ItemCategory::GASHA_TICKET, ItemCategory::GENERIC_MATERIAL};
    std::vector<Item> rewards;
    for (std::size_t i = 0; i < CATEGORIES.size(); i++) {
        const std::string place = "reward_item" + std::to_string(i + 1);
        const auto id = std::int32_t(mission[place + "_id"]);
        rewards.push_back(id < 0 ? Item{.categoryId = NO_REWARD}
                                 : Item{std::int16_t(CATEGORIES[i]), id, std::int32_t(mission[place + "_count"])});
    }
    return rewards;
}

/// Those that the game day has.
std::vector<DesignRow> MissionsOn(std::int64_t day) {
    std::set<std::int64_t> sets;
    for (const DesignRow& set : DesignTable("MissionGroup", "mission_set_master")) {
        const std::int64_t end = set.Time("mission_end_date"); // which a set may lack
        if (set["release_flag"] != 0 && GameDay(set.Time("mission_start_date")) <= day &&
            (end == 0 || day <= GameDay(end)))
            sets.insert(set["mission_set_id"]);
    }
    std::vector<DesignRow> missions = DesignTable("MissionGroup", "mission_master");
    std::erase_if(missions, [&sets](const DesignRow& mission) { return !sets.contains(mission["mission_set_id"]); });
    return missions;
}

enum MissionType { Event = 2, Daily, DailyOfRankingEvent, RankingEventChallenge };

/// As it was when the player completed it.
DesignRow AsEarned(const Missions& missions, const DesignRow& mission) {
    const auto earned = missions.earned.find(std::int32_t(mission["mission_id"]));
    return earned == missions.earned.end() ? mission : DesignRow(earned->second);
}

DesignRow SetOf(const DesignRow& mission) {
    return FindDesign("MissionGroup", "mission_set_master", "mission_set_id", mission["mission_set_id"]);
}

constexpr std::int64_t WEEK = 7;

/// Some sets begin anew each day, others each Monday, as the ranking event does.
struct Round {
    std::int64_t begin, end; // game days
};

std::optional<Round> RoundOf(const DesignRow& set, std::int64_t today) {
    const std::int64_t monday = RankingEvent::MondayOf(today);
    switch (set["mission_type"]) {
    case Daily:
    case DailyOfRankingEvent:
        return Round{today, today + 1};
    case Event:
    case RankingEventChallenge:
        return Round{monday, monday + WEEK};
    default:
        return {};
    }
}

/// Items come as presents: replies tell no new count of them. Returns those that the levels bring which the player
/// reaches with the missions' points.
std::vector<Item> Reward(Player& player, Missions& missions, const std::vector<DesignRow>& done) {
    const std::int32_t levelBefore = missions.Level();
    for (const DesignRow& mission : done) {
        for (const Item& item : RewardsOf(mission))
            if (item.categoryId != NO_REWARD)
                player.Get<Presents>().Add(item, Presents::Reason::Mission);
        missions.points += mission["reward_sparking_point"];
    }
    std::vector<Item> rewards;
    const std::vector<DesignRow> levels = DesignTable("CommonGroup", "sparking_point_master"); // from the second on
    for (std::int32_t level = levelBefore; level < missions.Level(); level++)
        if (const Item item = ItemIn(levels[std::size_t(level - 1)], "sparking_point_reward_item_category",
                                     "sparking_point_reward_item_id", "sparking_point_reward_item_num");
            item.itemCount > 0)
            rewards.push_back(item);
    missions.Count(MissionCondition::Level, missions.Level(), -1);
    player.Get<Stamina>().GrowWith(missions.Level());
    return rewards;
}

}

std::vector<DesignRow> Missions::TakeGone() {
    std::set<std::int32_t> known;
    for (const DesignRow& mission : MissionsOn(day))
        known.insert(std::int32_t(mission["mission_id"]));
    std::vector<DesignRow> gone;
    for (const auto& [id, mission] : earned)
        if (!known.contains(id))
            gone.emplace_back(mission);
    const auto hasGone = [&known](std::int32_t id) { return !known.contains(id); };
    const auto isOfGone = [&hasGone](const auto& entry) { return hasGone(entry.first); };
    std::erase_if(earned, isOfGone);
    std::erase_if(progress, isOfGone);
    std::erase_if(told, hasGone);
    std::erase_if(received, hasGone);
    return gone;
}

Missions& Missions::Of(Player& player) {
    Missions& missions = player.Get<Missions>();
    const std::int64_t today = GameDay(player.Now()), last = std::exchange(missions.day, today);
    if (last == today)
        return missions;
    std::vector<DesignRow> uncollected = missions.TakeGone();
    for (const DesignRow& mission : MissionsOn(today)) {
        const DesignRow set = SetOf(mission);
        const auto round = RoundOf(set, today), before = RoundOf(set, last);
        if (!round || round->begin == before->begin)
            continue;
        const auto id = std::int32_t(mission["mission_id"]);
        if (missions.received.erase(id) == 0 && missions.IsComplete(mission))
            uncollected.push_back(AsEarned(missions, mission));
        missions.earned.erase(id);
        missions.progress.erase(id);
        missions.told.erase(id);
    }
    if (!uncollected.empty())
        for (const Item& item : Reward(player, missions, uncollected))
            player.Get<Presents>().Add(item, Presents::Reason::Mission);
    return missions;
}

std::int32_t Missions::Level() const {
    return 1 + std::int32_t(std::ranges::count_if(
                   DesignTable("CommonGroup", "sparking_point_master"),
                   [this](const DesignRow& level) { return level["need_sparking_point"] <= points; }));
}

bool Missions::IsComplete(const DesignRow& mission) const {
    const auto done = progress.find(std::int32_t(mission["mission_id"]));
    return done != progress.end() && (earned.contains(done->first) || done->second >= mission["param1_value"]);
}

std::int32_t Missions::RewardsWaiting(bool isOfRankingEvent) const {
    return std::int32_t(std::ranges::count_if(MissionsOn(day), [=, this](const DesignRow& mission) {
        return IsComplete(mission) && !received.contains(std::int32_t(mission["mission_id"])) &&
               (SetOf(mission)["mission_type"] >= DailyOfRankingEvent) == isOfRankingEvent;
    }));
}

void Missions::Count(std::int32_t conditionId, std::int32_t count, std::int64_t key) {
    static const std::set<std::int32_t> HIGHEST{MissionCondition::Level, 172, 1008, 1022, 1023, 1024, 1031, 1032};
    for (const DesignRow& mission : MissionsOn(day)) {
        const auto id = std::int32_t(mission["mission_id"]);
        const std::int64_t wantedKey = mission["param2_value"];
        if (mission["mission_condition_id"] == conditionId && (wantedKey < 0 || wantedKey == key)) {
            std::int32_t& done = progress[id];
            done = HIGHEST.contains(conditionId) ? std::max(done, count) : done + count;
        }
        if (IsComplete(mission) && !received.contains(id))
            earned.try_emplace(id, mission.ToJson());
    }
}

void UploadedPages::CountFor(Player& player, std::int32_t pageCount) {
    for (const auto& [number, page] : std::exchange(player.Get<UploadedPages>().pages, {}))
        if (number <= pageCount)
            for (const MissionProgressBulk& done : page)
                Missions::Of(player).Count(done.missionConditionId, done.actionCount, done.param1);
}

namespace {

/// Sets whose missions are all done with are gone.
GetMissionTypeResponse GetMissionType(Player& player, const GetMissionTypeRequest& request) {
    const std::int64_t today = GameDay(player.Now());
    const Missions& missions = Missions::Of(player);
    std::vector<MissionTypeInfo> sets;
    for (const DesignRow& row : DesignTable("MissionGroup", "mission_set_master")) {
        const auto round = RoundOf(row, today);
        MissionTypeInfo set{.missionSetId = std::int32_t(row["mission_set_id"]),
                            .missionType = std::int16_t(row["mission_type"]),
                            .missionEndDate = round ? BeginOfDay(round->end) : player.Now() + WEEK * DAY,
                            .rewardReceiveEndDate = round ? BeginOfDay(round->end) : player.Now() + 2 * WEEK * DAY};
        if (const std::int64_t end = row.Time("mission_end_date"); end > 0)
            set.missionEndDate = set.rewardReceiveEndDate = std::min(set.missionEndDate, BeginOfDay(GameDay(end) + 1));
        for (const DesignRow& mission : MissionsOn(missions.day))
            if (mission["mission_set_id"] == set.missionSetId) {
                set.missionCountTotal++;
                set.missionCountCompleted += missions.IsComplete(mission);
                set.missionRewardCount += missions.received.contains(std::int32_t(mission["mission_id"]));
            }
        if (set.missionRewardCount < set.missionCountTotal)
            sets.push_back(set);
    }
    return PageOf(sets, request.page, &GetMissionTypeResponse::missionTypeInfoList);
}

GetMissionInfoResponse GetMissionInfo(Player& player, const GetMissionInfoRequest& request) {
    constexpr std::size_t MISSIONS_IN_PAGE = 8;
    const Missions& missions = Missions::Of(player);
    std::vector<MissionInfo> list;
    for (const DesignRow& mission : MissionsOn(missions.day)) {
        const auto id = std::int32_t(mission["mission_id"]), setId = std::int32_t(mission["mission_set_id"]);
        if (std::ranges::count(request.missionSetIdList, setId) == 0 || missions.received.contains(id))
            continue;
        const auto progress = missions.progress.find(id);
        std::vector<std::int16_t> categories;
        for (const Item& item : RewardsOf(mission))
            categories.push_back(item.categoryId);
        list.push_back({.missionStatus = missions.IsComplete(mission),
                        .missionSetId = setId,
                        .missionId = id,
                        .rewardItemList = categories,
                        .missionClearCurrent = progress == missions.progress.end() ? 0 : progress->second});
    }
    return PageOf(list, request.page, &GetMissionInfoResponse::missionInfoList, MISSIONS_IN_PAGE);
}

GetCompletedMissionResponse GetCompletedMission(Player& player, const GetCompletedMissionRequest&) {
    Missions& missions = Missions::Of(player);
    GetCompletedMissionResponse reply;
    for (const DesignRow& mission : MissionsOn(missions.day)) {
        const auto id = std::int32_t(mission["mission_id"]);
        if (missions.IsComplete(mission) && missions.told.insert(id).second)
            reply.completedMissionIdList.push_back(id);
    }
    return reply;
}

GetMissionRewardResponse GetMissionReward(Player& player, const GetMissionRewardRequest& request) {
    Missions& missions = Missions::Of(player);
    std::vector<DesignRow> rewarded;
    for (const std::int32_t id : request.missionIdList) {
        rewarded.push_back(AsEarned(missions, FindDesign("MissionGroup", "mission_master", "mission_id", id)));
        if (!missions.IsComplete(rewarded.back()) || missions.received.contains(id) ||
            std::ranges::count(request.missionIdList, id) > 1)
            throw Refusal{StatusCode::ERROR_MISSION_REWARD_GAIN_LIMIT_OVER};
    }
    GetMissionRewardResponse reply;
    for (const DesignRow& mission : rewarded) {
        for (const Item& item : RewardsOf(mission))
            if (item.categoryId != NO_REWARD)
                reply.gainedMissionRewardItemList.push_back({.item = item});
        reply.gainedSp += mission["reward_sparking_point"];
        missions.received.insert(std::int32_t(mission["mission_id"]));
        missions.earned.erase(std::int32_t(mission["mission_id"]));
    }
    for (const Item& item : Reward(player, missions, rewarded))
        reply.gainedSpRewardItemList.push_back(Give(player, item));
    reply.currentSp = missions.points;
    reply.currentZlv = missions.Level();
    reply.staminaInfo = player.Get<Stamina>().Info(player.Now());
    return reply;
}

UploadMissionProgressBulkResponse Upload(Player& player, const UploadMissionProgressBulkRequest& request) {
    auto& pages = player.Get<UploadedPages>().pages;
    if (request.page == 1)
        pages.clear();
    pages[request.page] = request.missionProgressList;
    return {};
}

}

void AddMissionReplies(Replies& replies) {
    replies.On(GetMissionType);
    replies.On(GetMissionInfo);
    replies.On(GetCompletedMission);
    replies.On(GetMissionReward);
    replies.On(Upload);
    replies.On([](Player& player, const UpdateMissionProgressRequest& request) {
        for (const MissionProgress& done : request.missionProgressList)
            Missions::Of(player).Count(done.missionConditionId, done.actionCount, done.param1);
        return UpdateMissionProgressResponse();
    });
    replies.On([](Player& player, const UpdateMissionProgressBulkRequest& request) {
        UploadedPages::CountFor(player, request.uploadPageCnt);
        return UpdateMissionProgressBulkResponse();
    });
}

}
