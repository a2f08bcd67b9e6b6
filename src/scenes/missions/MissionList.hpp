#pragma once

#include "scenes/missions/MissionRewards.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// Missions by their types. While there are some for beginners, only these are shown. Those of the ranking event have a
/// screen of their own, with the same class.
class MissionList : public MissionRewards {
public:
    static constexpr const char* TAG = "MissionList";
    static constexpr const char* RANK_EVENT_TAG = "RankEventMissionList";

    Ref<TabButtonGroup> tabGroup;
    std::vector<Ref<Badge>> tabBadge;
    Ref<IconScrollList> scrollList;
    Ref<GameObject> listEmptyTextObj;
    Ref<ButtonExpansion> continuousReward;
    FIELDS_OF(MissionRewards, tabGroup, tabBadge, scrollList, listEmptyTextObj, continuousReward)
    OPERATIONS(OnTabChange, ContinuousRewardEvent)

    Routine Load() override;
    void OnTabChange(int index);
    void ContinuousRewardEvent();

protected:
    void ShowMissions() override;
    Routine RewardsShown(std::vector<MissionInfoData> rewarded) override;

private:
    bool IsRankEvent() const { return SceneTag() == RANK_EVENT_TAG; }
    std::vector<MissionType> Tabs() const;
    /// Of all tabs.
    std::vector<std::int32_t> AllComplete() const;
    void ShowTab();

    int tabIndex = 0;
};
