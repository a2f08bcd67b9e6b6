#include "requests/MissionManager.hpp"

#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/missions/MissionBattleCount.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Define.hpp"

#include <algorithm>
#include <functional>

using namespace Zephyk::Api;

namespace {

/// Complete missions first, then those of events, and last those that are nearly done.
auto Order(const MissionInfoData& mission) {
    const bool isComplete = mission.isComplete;
    const bool hasBegun = !isComplete && mission.clearCurrent > 0;
    const std::int64_t left = std::int64_t(mission.clearNeed) - mission.clearCurrent;
    return std::tuple(!isComplete, !isComplete && mission.type != MissionType::Event, mission.sortId,
                      !isComplete && !hasBegun, hasBegun ? left : 0, mission.missionId);
}

/// As many entries as one request takes.
template <class Entry>
std::vector<std::vector<Entry>> InPages(const std::vector<Entry>& entries) {
    constexpr std::size_t MOST = MissionManager::MAX_REQUEST_MISSIONPROGRESS_LIMIT_;
    std::vector<std::vector<Entry>> pages;
    for (const Entry& entry : entries) {
        if (pages.empty() || pages.back().size() == MOST)
            pages.emplace_back();
        pages.back().push_back(entry);
    }
    return pages;
}

/// Throws when the tables don't know the mission.
MissionInfoData MakeMission(const MissionInfo& info, const MissionTypeInfo& set) {
    const auto row = MissionFunction::GetMissionData(info.missionId);
    MissionInfoData mission{.missionId = info.missionId,
                            .setId = set.missionSetId,
                            .sortId = row->mission_sort_id,
                            .conditionId = row->mission_condition_id,
                            .type = MissionType(set.missionType),
                            .isComplete = info.missionStatus != 0,
                            .missionEndTime = set.missionEndDate,
                            .rewardEndTime = set.rewardReceiveEndDate,
                            .rewardItems = {},
                            .rewardSp = row->reward_sparking_point,
                            .clearNeed = row->param1_value,
                            .clearCurrent = info.missionClearCurrent};
    if (mission.conditionId == MissionFunction::TURNS_TO_SPARE) { // the server counts turns, the player one victory
        mission.clearNeed = 1;
        mission.clearCurrent = 0;
    }
    const std::array slots{std::pair(row->reward_item1_id, row->reward_item1_count),
                           std::pair(row->reward_item2_id, row->reward_item2_count),
                           std::pair(row->reward_item3_id, row->reward_item3_count)};
    for (std::size_t i = 0; i < std::min(slots.size(), info.rewardItemList.size()); i++)
        if (info.rewardItemList[i] >= 0) // the category of what lies in the slot
            mission.rewardItems.push_back(
                {.itemType = info.rewardItemList[i], .itemId = slots[i].first, .count = slots[i].second});
    return mission;
}

/// A publisher may have no page on which to sign in.
bool MayBeDone(const MissionInfoData& mission) {
    return mission.isComplete || mission.conditionId != MissionFunction::ACCOUNT_IS_LINKED ||
           !NetworkConfig::Instance()->signInPage.empty();
}

}

std::vector<ItemParamData> MissionInfoData::AllRewards() const {
    std::vector<ItemParamData> rewards = rewardItems;
    if (rewardSp > 0)
        rewards.push_back({master::ItemCategory::MISSION_POINT, 0, std::int32_t(rewardSp)});
    return rewards;
}

Ref<MissionManager> MissionManager::Instance() {
    return GeneralRoot::Instance()->GetMissionManager();
}

const MissionInfoData* MissionManager::Find(std::int32_t missionId) const {
    const auto mission = std::ranges::find(missions, missionId, &MissionInfoData::missionId);
    return mission == missions.end() ? nullptr : &*mission;
}

Routine MissionManager::UpdateMissionData() {
    co_yield MissionTypeRequest();
    std::vector<std::int32_t> setIds;
    for (const auto& [id, set] : sets)
        setIds.push_back(id);
    std::erase_if(missions, [this](const MissionInfoData& mission) { return !sets.contains(mission.setId); });
    if (!setIds.empty())
        co_yield MissionInfoRequest(std::move(setIds));
    co_yield ClientRequest::GetNotificationStatus();
}

Routine MissionManager::MissionTypeRequest() {
    const auto received = std::make_shared<std::vector<MissionTypeInfo>>();
    co_yield ClientRequest::GetMissionType(Free([received](const GetMissionTypeResponse& page) {
        received->insert(received->end(), page.missionTypeInfoList.begin(), page.missionTypeInfoList.end());
    }));
    sets.clear();
    for (const MissionTypeInfo& set : *received)
        sets[set.missionSetId] = set;
}

Routine MissionManager::MissionInfoRequest(std::vector<std::int32_t> missionSetIds) {
    const auto received = std::make_shared<std::vector<MissionInfo>>();
    co_yield ClientRequest::GetMissionInfo(
        {.missionSetIdList = missionSetIds}, Free([received](const GetMissionInfoResponse& page) {
            received->insert(received->end(), page.missionInfoList.begin(), page.missionInfoList.end());
        }));
    const auto isUnknown = [this](std::int32_t id) { return !sets.contains(id); };
    if (std::ranges::any_of(missionSetIds, isUnknown)) // it has only just been unlocked
        co_yield MissionTypeRequest();

    std::erase_if(missions,
                  [&](const MissionInfoData& mission) { return std::ranges::count(missionSetIds, mission.setId) > 0; });
    for (const MissionInfo& info : *received)
        if (const auto set = sets.find(info.missionSetId); set != sets.end())
            Guard("mission " + std::to_string(info.missionId),
                  [&] { missions.push_back(MakeMission(info, set->second)); });
    std::erase_if(missions, std::not_fn(MayBeDone));
    std::ranges::sort(missions, {}, Order);
}

MissionProgress MissionManager::Count(std::int32_t conditionId, std::int32_t count) {
    return {.missionConditionId = conditionId, .actionCount = count, .param1 = -1, .param2 = -1, .param3 = -1};
}

Routine MissionManager::RequestMissionProgress(std::vector<MissionProgress> done) {
    for (const std::vector<MissionProgress>& page : InPages(done))
        co_yield ClientRequest::UpdateMissionProgress(
            {.missionProgressList = page, .storyId = -1, .nonce = NewNonce()});
    co_yield ClientRequest::GetNotificationStatus();
}

MissionPages MissionManager::BattleRequest(const FoughtBattle& battle) {
    MissionPages pages;
    for (const std::vector<MissionProgressBulk>& page : InPages(MissionBattleCount::GetCount(battle)))
        pages.push_back({.page = std::uint8_t(pages.size() + 1),
                         .storyId = battle.setting.spec.storyId,
                         .missionProgressList = page});
    return pages;
}

Routine MissionManager::MissionRewardRequest(std::vector<std::int32_t> missionIds, CallbackOf<const Reward&> finished,
                                             bool isMissionSelect) {
    const auto reward = std::make_shared<Reward>();
    co_yield ClientRequest::GetMissionReward({.missionIdList = missionIds, .nonce = NewNonce()},
                                             Free([reward](const GetMissionRewardResponse& reply) { *reward = reply; }),
                                             Free([](const GetMissionRewardResponse& refusal) {
                                                 return TellPlayerIf(refusal.resultStatus !=
                                                                     StatusCode::ERROR_MISSION_REWARD_GAIN_LIMIT_OVER);
                                             }));
    if (*reward) {
        std::erase_if(missions, [&](const MissionInfoData& mission) {
            return std::ranges::count(missionIds, mission.missionId) > 0;
        });
        UpdateTotalUserExp((*reward)->currentSp, (*reward)->currentZlv);
    } else {
        const MissionInfoData* const first = Find(missionIds.at(0));
        const std::string next = first && IsRankEventMission(first->type) ? Define::homeSceneTag
                                 : isMissionSelect                        ? "MissionSelect"
                                                                          : "MissionListAll";
        co_yield Question::Notice(Localized(missionIds.size() == 1 ? "MIS_0700" : "MIS_0701"));
        co_yield GoTo(next);
    }
    co_yield ClientRequest::GetNotificationStatus();
    finished(*reward);
}

Routine MissionManager::CompleteRequest() {
    AnswerOf<std::vector<std::int32_t>> completed;
    co_yield CompleteSetIdRequest(completed.Hand());
    if (!completed || completed->empty())
        co_return;
    std::vector<std::int32_t> shown;
    for (const std::int32_t id : *completed)
        if (const MissionInfoData* const mission = Find(id); mission && !IsRankEventMission(mission->type))
            shown.push_back(id);
    if (CompleteNotice)
        CompleteNotice->PoolItem(shown);
    co_yield ClientRequest::GetNotificationStatus();
}

Routine MissionManager::CompleteSetIdRequest(CallbackOf<const std::vector<std::int32_t>&> finished) {
    co_yield ClientRequest::GetCompletedMission(
        {.nonce = NewNonce()},
        Free([finished](const GetCompletedMissionResponse& reply) { finished(reply.completedMissionIdList); }));
}

void MissionManager::ShowCompleteNotice(bool active) {
    if (CompleteNotice)
        active ? CompleteNotice->Show() : CompleteNotice->Hide();
}

void MissionManager::ForceNoticeStop() {
    if (CompleteNotice)
        CompleteNotice->ForceStop();
}

void MissionManager::UpdateTotalUserExp(std::int64_t totalUserExp, std::int32_t level) {
    Mirror::Common& player = Player().common;
    player.totalUserExp = totalUserExp;
    player.SetPlayerLevel(level);
}

std::int32_t MissionManager::UserLevel() {
    return Player().common.PlayerLevel();
}

MissionManager::LevelReward MissionManager::RewardOfLevel(std::int32_t level) {
    const auto rows = sparking_point_master::data();
    const std::int32_t index = level - 2; // nobody has to reach the first level
    return index >= 0 && index < std::int32_t(rows.size()) ? rows.Hold(&rows[std::size_t(index)]) : nullptr;
}

std::int32_t MissionManager::NextLevel() const {
    const std::int32_t level = UserLevel();
    if (level < 1)
        throw std::runtime_error("異常なユーザーレベル");
    return level + 1;
}

MissionManager::LevelReward MissionManager::SpNextMileStone() const {
    for (std::int32_t level = NextLevel(); const LevelReward reward = RewardOfLevel(level); level++)
        if (reward->sparking_point_reward_item_display == 1)
            return reward;
    return RewardOfLevel(sparking_point_master::GetMaxUserRank());
}
