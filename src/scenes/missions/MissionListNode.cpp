#include "scenes/missions/MissionListNode.hpp"

#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

/// Days are whole, hours rounded up. Nothing for those that are far off.
std::string TimeText(TimeSpan left) {
    const std::int32_t daysShown = MasterDataManager::SettingNumber("display_date_limit");
    if (left.ticks > daysShown * TimeSpan::DAY)
        return "";
    if (left.ticks >= TimeSpan::DAY)
        return Localized("CMN_0600", {left.Days()});
    if (left.ticks >= TimeSpan::HOUR)
        return Localized("CMN_0601", {(left.ticks + TimeSpan::HOUR - 1) / TimeSpan::HOUR});
    return Localized("CMN_0602", {std::max(left.Minutes(), 0)});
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

void MissionListNode::Show(const MissionInfoData& mission, CallbackOf<std::int32_t> receive,
                           CallbackOf<std::int32_t> explain) {
    const std::int32_t missionId = mission.missionId;
    ClearButton->AddOnClickEvent(Free([=] { receive(missionId); }));
    DetailButton->AddOnClickEvent(Free([=] { explain(missionId); }));
    for (std::size_t i = 0; i < backgrounds.size(); i++)
        backgrounds[i]->SetActive(mission.type == MissionType(i));
    TitleText->SetText(MissionFunction::GetMissionDetail(missionId));
    TimeText->SetText(TimeLeft(mission));
    const bool isFull = mission.isComplete || mission.clearNeed < 1;
    gauge_image->fillAmount = isFull ? 1 : float(mission.clearCurrent) / float(mission.clearNeed);
    countText->SetText(Utility::NumberText(mission.clearCurrent) + "/" + Utility::NumberText(mission.clearNeed));
    countText->GetGameObject().SetActive(!mission.isComplete);
    clear_text->SetActive(mission.isComplete);

    const std::vector<ItemParamData> rewards = mission.AllRewards();
    for (std::size_t i = 0; i < RewardList.size(); i++) {
        RewardList[i]->GetGameObject().SetActive(i < rewards.size());
        if (i < rewards.size())
            RewardList[i]->Setup(rewards[i]);
    }
    ClearButton->GetGameObject().SetActive(mission.isComplete);
    DetailButton->GetGameObject().SetActive(!mission.isComplete && !IsRankEventMission(mission.type));
}
