#include "scenes/missions/MissionList.hpp"

#include "data/ItemCategory.hpp"
#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/format/ParseNumber.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

bool HasBeginnerMissions() {
    return std::ranges::count(MissionManager::Instance()->MissionInfoList(), MissionType::Beginner,
                              &MissionInfoData::type) > 0;
}

/// Days are whole, hours rounded up. Nothing for those that are far off.
std::string TimeText(TimeSpan left) {
    const auto daysShown = ParseNumber<std::int64_t>(MasterDataManager::CommonSetting("display_date_limit"));
    if (left.ticks > daysShown * TimeSpan::DAY)
        return "";
    if (left.ticks >= TimeSpan::DAY)
        return Localized("CMN_0600", {left.Days()});
    if (left.ticks >= TimeSpan::HOUR)
        return Localized("CMN_0601", {(left.ticks + TimeSpan::HOUR - 1) / TimeSpan::HOUR});
    return Localized("CMN_0602", {left.Minutes()});
}

/// Daily missions and those of events end. Their rewards can be taken a little longer.
std::string TimeLeft(const MissionInfoData& mission) {
    if (mission.type == MissionType::Beginner || mission.type == MissionType::Normal)
        return "";
    const auto until = [](std::int64_t time) { return TimeFunction::FromUnixTime(time) - TimeFunction::NowDateTime(); };
    const TimeSpan left = until(mission.missionEndTime);
    const bool isOver = left.ticks <= 0 || IsRankEventMission(mission.type);
    return TimeText(isOver ? until(mission.rewardEndTime) : left);
}

}

std::vector<MissionType> MissionList::Tabs() const {
    if (IsRankEvent())
        return {MissionType::RankEvDaily, MissionType::RankEvChallenge};
    if (HasBeginnerMissions())
        return {MissionType::Beginner};
    return {MissionType::Daily, MissionType::Normal, MissionType::Event};
}

Routine MissionList::Load() {
    tabIndex = 0;
    tabGroup->Setup(tabIndex);
    co_yield MissionManager::Instance()->UpdateMissionData();
    userInfoArea->Init();
    ShowMissions();
}

void MissionList::ShowMissions() {
    const std::vector<MissionType> tabs = Tabs();
    tabGroup->GetGameObject().SetActive(tabs.size() > 1);
    tabIndex = std::min(tabIndex, int(tabs.size()) - 1);
    bool isAnyComplete = false;
    for (std::size_t i = 0; i < tabs.size(); i++) {
        const std::size_t complete = Complete(MissionsOf(tabs[i])).size();
        isAnyComplete = isAnyComplete || complete > 0;
        if (i < tabBadge.size())
            tabBadge[i]->SetNumber(int(complete));
    }
    isAnyComplete ? continuousReward->Active() : continuousReward->Disable(true);
    ShowTab();
}

void MissionList::ShowTab() {
    shown = MissionsOf(Tabs()[std::size_t(tabIndex)]);
    listEmptyTextObj->SetActive(shown.empty());
    scrollList->IconSetting(int(shown.size()));
    scrollList->ItemSetup();
}

void MissionList::OnTabChange(int index) {
    tabIndex = index;
    ShowTab();
}

/// Of all tabs.
void MissionList::ContinuousRewardEvent() {
    std::vector<std::int32_t> complete;
    for (const MissionType type : Tabs())
        std::ranges::copy(Complete(MissionsOf(type)), std::back_inserter(complete));
    Receive(std::move(complete));
}

Routine MissionList::RewardsShown(std::vector<MissionInfoData> rewarded) {
    if (std::ranges::count(rewarded, MissionType::Beginner, &MissionInfoData::type) == 0 || HasBeginnerMissions())
        co_return;
    co_yield Question::Notice(Localized("MIS_0200"));
    co_yield MissionManager::Instance()->UpdateMissionData();
}

void MissionListNode::UpdateItem(int index) {
    const MissionInfoData& mission = GetGameObject().GetInParent<MissionRewards>()->Shown().at(std::size_t(index));
    missionId = mission.missionId;
    TitleText->SetText(MissionFunction::GetMissionDetail(missionId));
    TimeText->SetText(TimeLeft(mission));
    const bool isFull = mission.isComplete || mission.clearNeed < 1;
    gauge_image->fillAmount = isFull ? 1 : float(mission.clearCurrent) / float(mission.clearNeed);
    countText->SetText(Utility::NumberText(mission.clearCurrent) + "/" + Utility::NumberText(mission.clearNeed));
    countText->GetGameObject().SetActive(!mission.isComplete);
    clear_text->SetActive(mission.isComplete);

    std::vector<ItemParamData> rewards = mission.rewardItems;
    if (mission.rewardSp > 0)
        rewards.push_back({master::ItemCategory::MISSION_POINT, 0, std::int32_t(mission.rewardSp)});
    for (std::size_t i = 0; i < RewardList.size(); i++) {
        RewardList[i]->GetGameObject().SetActive(i < rewards.size());
        if (i < rewards.size())
            RewardList[i]->Setup(rewards[i]);
    }
    ClearButton->GetGameObject().SetActive(mission.isComplete);
    DetailButton->GetGameObject().SetActive(!mission.isComplete && !IsRankEventMission(mission.type));
}

void MissionListNode::OnRewardButton() {
    GetGameObject().GetInParent<MissionRewards>()->Receive({missionId});
}

void MissionListNode::OnDetailButton() {
    const auto mission = MissionFunction::GetMissionData(missionId);
    MissionFunction::SceneJump(mission->jump_type, mission->jump_param);
}
