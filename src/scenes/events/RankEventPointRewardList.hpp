#pragma once

#include "data/ItemParamData.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// What a number of points in the ranking event brings.
struct PointRewardInfo {
    std::int32_t Id = 0;
    std::int64_t CurrentCount = 0, NeedCount = 0; // points
    std::vector<ItemParamData> RewardItems;

    bool IsArchive() const { return CurrentCount >= NeedCount; } // it can be taken
};

class RankEventPointRewardListNode : public IconBase {
public:
    Ref<TextExpansion> conditionText, remainDateText, currentCountText;
    Ref<Image> gaugeImage;
    Ref<GameObject> clearTextObj;
    std::array<Ref<ItemIcon>, 4> itemIcons;
    Ref<ButtonExpansion> getRewardButton;
    FIELDS_OF(IconBase, conditionText, remainDateText, gaugeImage, currentCountText, clearTextObj, itemIcons,
              getRewardButton)

    void UpdateNode(const PointRewardInfo& info, const std::string& remaining, const Callback& receive);
};

/// What the points of the ranking event bring, as far as the player hasn't taken it yet. From here he also comes to the
/// event's missions, and sees what its places bring.
class RankEventPointRewardList : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventPointRewardList";

    Ref<TextExpansion> pointText;
    Ref<IconScrollList> scrollList;
    Ref<GameObject> emptyTextObj;
    Ref<ButtonExpansion> getAllRewardButton, missionButton, rankRewardButton;
    Ref<GameObject> missionRewardBadgeObj;
    FIELDS_OF(SceneBase, pointText, scrollList, emptyTextObj, getAllRewardButton, missionButton, missionRewardBadgeObj,
              rankRewardButton)
    OPERATIONS(GetAllReward, OpenRankEventMissionList, OpenRankEventRankingRewardList)

    Routine Load() override;
    void GetAllReward();
    void OpenRankEventMissionList();
    void OpenRankEventRankingRewardList();

    const std::vector<PointRewardInfo>& Rewards() const { return pointRewardInfos; }

private:
    Routine RequestGetReward(std::vector<PointRewardInfo> rewards);
    void UpdateListNodes();

    std::vector<PointRewardInfo> pointRewardInfos;
};
