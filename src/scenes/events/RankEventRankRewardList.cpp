#include "scenes/events/RankEventRankRewardList.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

constexpr int WHOLE_EVENT = -1; // in place of a day

/// The event's first day is 1.
int Today() {
    const auto event = RankEventFunction::GetRankEvent();
    if (!event)
        return 0;
    const TimeSpan since = TimeFunction::NowDateTime() - StoryFunction::GetDate(event->event_play_begin_date);
    return std::max(since.Days() + 1, 0);
}

std::vector<RankRewardInfo> GetRewardInfos(int day) {
    std::vector<RankRewardInfo> rewards;
    std::int32_t before = 0;
    for (const ranking_event_ranking_reward& row : ranking_event_ranking_reward::data())
        if (row.day_id == day && row.ranking_event_group_id == Player().rankEventData.groupId)
            rewards.push_back({std::exchange(before, row.reward_receive_runk_num), row.reward_receive_runk_num,
                               row.reward_receive_runk_percent_num, row.Items()});
    return rewards;
}

}

void RankEventRankRewardNode::UpdateNode(const RankRewardInfo& info) {
    const std::int32_t first = info.PrevRankNum + 1;
    titleText->SetText(info.RankNum > first
                           ? Localized("ONL_0103", {Utility::NumberText(first), Utility::NumberText(info.RankNum)})
                           : RankEventFunction::GetPlaceText(info.RankNum, info.RankPercentNum));
    icons.Show(itemIcon, info.RewardItems, [](ItemIcon& icon, const ItemParamData& item) { icon.Setup(item); });
}

Routine RankEventRankRewardList::Load() {
    tabButton->Setup(int(selectTab));
    UpdateTab();
    co_return;
}

void RankEventRankRewardList::UpdateTab() {
    const std::vector<RankRewardInfo> rewards =
        GetRewardInfos(selectTab == Tab::TotalRankReward ? WHOLE_EVENT : Today());
    listEmptyTextObj->SetActive(rewards.empty());
    scrollList->Show<RankEventRankRewardNode>(
        rewards, [](RankEventRankRewardNode& node, const RankRewardInfo& info) { node.UpdateNode(info); });
}

void RankEventRankRewardList::OnTabButtonPressed(int index) {
    selectTab = Tab(index);
    UpdateTab();
}
