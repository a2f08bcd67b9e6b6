#pragma once

#include "data/ItemParamData.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// What the places of a ranking bring, from the one behind the row before down to its own.
struct RankRewardInfo {
    std::int32_t PrevRankNum = 0, RankNum = 0;
    std::int32_t RankPercentNum = 0; // of all players, where no place is named
    std::vector<ItemParamData> RewardItems;
};

class RankEventRankRewardNode : public IconBase {
public:
    Ref<TextExpansion> titleText;
    Ref<ItemIcon> itemIcon; // the others are made from it
    FIELDS_OF(IconBase, titleText, itemIcon)

    void UpdateNode(const RankRewardInfo& info);

private:
    Rows<ItemIcon> icons;
};

/// What the places of the ranking event bring: at its end, and today.
class RankEventRankRewardList : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventRankRewardList";
    enum class Tab { TotalRankReward, DailyRankReward };

    Ref<TabButtonGroup> tabButton;
    Ref<IconScrollList> scrollList;
    Ref<GameObject> listEmptyTextObj;
    FIELDS_OF(SceneBase, tabButton, scrollList, listEmptyTextObj)
    OPERATIONS(OnTabButtonPressed)

    Routine Load() override;
    void OnTabButtonPressed(int index);

private:
    void UpdateTab();

    Tab selectTab = Tab::TotalRankReward;
};
