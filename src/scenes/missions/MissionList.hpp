#pragma once

#include "scenes/missions/MissionRewards.hpp"
#include "shell/icons/ItemIcon.hpp"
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
    void ShowTab();

    int tabIndex = 0;
};

/// A mission with what it brings.
class MissionListNode : public IconBase {
public:
    Ref<TextExpansion> TitleText, TimeText, countText;
    Ref<Image> gauge_image;
    Ref<GameObject> clear_text;
    std::array<Ref<ItemIcon>, 4> RewardList; // the last shows the points for the player's level
    Ref<ButtonExpansion> ClearButton, DetailButton;
    FIELDS_OF(IconBase, TitleText, TimeText, gauge_image, countText, clear_text, RewardList, ClearButton, DetailButton)
    OPERATIONS(OnRewardButton, OnDetailButton)

    void UpdateItem(int index) override;
    void OnRewardButton();
    void OnDetailButton();

private:
    std::int32_t missionId = -1;
};
