#include "scenes/missions/MissionList.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "scenes/events/RankEventPointRewardList.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

namespace {

bool HasBeginnerMissions() {
    return std::ranges::count(MissionManager::Instance()->MissionInfoList(), MissionType::Beginner,
                              &MissionInfoData::type) > 0;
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
    if (IsRankEvent())
        SetBack(Free([] { TapTo(RankEventPointRewardList::TAG); }));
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
    const MissionType type = Tabs()[std::size_t(tabIndex)];
    shown = MissionsOf(type);
    listEmptyTextObj->SetActive(shown.empty());
    ShowIn(*scrollList, type);
}

void MissionList::OnTabChange(int index) {
    tabIndex = index;
    ShowTab();
}

std::vector<std::int32_t> MissionList::AllComplete() const {
    std::vector<std::int32_t> complete;
    for (const MissionType type : Tabs())
        std::ranges::copy(Complete(MissionsOf(type)), std::back_inserter(complete));
    return complete;
}

void MissionList::ContinuousRewardEvent() {
    Receive(AllComplete());
}

Routine MissionList::RewardsShown(std::vector<MissionInfoData> rewarded) {
    if (IsRankEvent() && AllComplete().empty()) { // else the player takes the others first
        isLeft = true;
        co_yield GoTo(RankEventPointRewardList::TAG);
    }
    if (std::ranges::count(rewarded, MissionType::Beginner, &MissionInfoData::type) == 0 || HasBeginnerMissions())
        co_return;
    co_yield Question::Notice(Localized("MIS_0200"));
    co_yield MissionManager::Instance()->UpdateMissionData();
}
