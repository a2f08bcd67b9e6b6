#include "scenes/events/RankEventPointRewardList.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/events/RankEventRankRewardList.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

/// Until nothing more of the event can be taken.
std::string RemainingText() {
    const auto event = RankEventFunction::GetRankEvent();
    if (!event)
        return "";
    const TimeSpan left = StoryFunction::GetDate(event->event_display_end_date) - TimeFunction::NowDateTime();
    return GeneralFunction::GetIsViewTimeSpan(left)
               ? GeneralFunction::MakeTimeSpanText(left, GeneralFunction::TimeSpanTextOption::Limit)
               : "";
}

}

void RankEventPointRewardListNode::UpdateNode(const PointRewardInfo& info, const std::string& remaining,
                                              const Callback& receive) {
    conditionText->SetText(Localized("RKE_0307", {Utility::NumberText(info.NeedCount)}));
    remainDateText->SetText(remaining);
    gaugeImage->fillAmount = info.IsArchive() ? 1 : float(info.CurrentCount) / float(info.NeedCount);
    currentCountText->SetText(Localized("RKE_0308", {Utility::NumberText(info.CurrentCount)}));
    currentCountText->GetGameObject().SetActive(!info.IsArchive());
    clearTextObj->SetActive(info.IsArchive());
    for (std::size_t i = 0; i < itemIcons.size(); i++) {
        itemIcons[i]->GetGameObject().SetActive(i < info.RewardItems.size());
        if (i < info.RewardItems.size())
            itemIcons[i]->Setup(info.RewardItems[i]);
    }
    getRewardButton->GetGameObject().SetActive(info.IsArchive());
    getRewardButton->AddOnClickEvent(receive);
}

Routine RankEventPointRewardList::Load() {
    const Mirror::RankEvent& standing = Player().rankEventData;
    co_yield ClientRequest::GetNotificationStatus();
    AnswerOf<GetReceivedTotalScoreRewardListResponse> reply;
    co_yield ClientRequest::GetReceivedTotalScoreRewardList(
        reply.Hand(), Free([](const GetReceivedTotalScoreRewardListResponse& refusal) {
            return TellPlayerIf(RankEventFunction::IsOtherError(refusal.resultStatus));
        }));
    const std::vector<std::int32_t> received = reply ? reply->receivedRewardIdList : std::vector<std::int32_t>();

    missionRewardBadgeObj->SetActive(RankEventFunction::ExistReceivableMissionReward());
    pointText->SetText(Localized("RKE_0202", {Utility::NumberText(standing.totalScore)}));
    pointRewardInfos.clear();
    for (const ranking_event_point_reward& row : ranking_event_point_reward::data())
        if (row.ranking_event_group_id == standing.groupId && std::ranges::count(received, row.reward_id) == 0)
            pointRewardInfos.push_back({row.reward_id, standing.totalScore, row.reward_point_num, row.Items()});
    UpdateListNodes();
}

void RankEventPointRewardList::UpdateListNodes() {
    emptyTextObj->SetActive(pointRewardInfos.empty());
    std::ranges::any_of(pointRewardInfos, &PointRewardInfo::IsArchive) ? getAllRewardButton->Active()
                                                                       : getAllRewardButton->Disable(true);
    const auto show = [this, remaining = RemainingText()](RankEventPointRewardListNode& node,
                                                          const PointRewardInfo& info) {
        node.UpdateNode(info, remaining, Bound(this, [this, info] { Act(RequestGetReward({info})); }));
    };
    scrollList->Show<RankEventPointRewardListNode>(pointRewardInfos, show, false);
}

void RankEventPointRewardList::GetAllReward() {
    std::vector<PointRewardInfo> rewards;
    std::ranges::copy_if(pointRewardInfos, std::back_inserter(rewards), &PointRewardInfo::IsArchive);
    rewards.resize(std::min(rewards.size(), MOST_COLLECTED));
    if (!rewards.empty())
        Act(RequestGetReward(std::move(rewards)));
}

Routine RankEventPointRewardList::RequestGetReward(std::vector<PointRewardInfo> rewards) {
    const InputHold hold;
    std::vector<std::int32_t> ids;
    std::ranges::transform(rewards, std::back_inserter(ids), &PointRewardInfo::Id);
    AnswerOf<GetRankingEventTotalScoreRewardResponse> reply;
    co_yield ClientRequest::GetRankingEventTotalScoreReward(
        {.rewardIdList = ids, .nonce = NewNonce()}, reply.Hand(),
        Free([](const GetRankingEventTotalScoreRewardResponse& refusal) {
            return TellPlayerIf(RankEventFunction::IsOtherError(refusal.resultStatus, "RKE_0310"));
        }));
    if (!reply)
        co_return; // nothing was paid
    std::erase_if(pointRewardInfos, [&ids](const PointRewardInfo& one) { return std::ranges::count(ids, one.Id) > 0; });
    co_yield ItemGetFlow::Show(
        {.itemResultTag = ItemParameter::TAG_MISSION_REWARD,
         .customDialogMessage = rewards.size() > 1
                                    ? Localized("RKE_0309", {Utility::NumberText(std::int64_t(rewards.size()))})
                                    : Localized("RKE_0307", {Utility::NumberText(rewards.front().NeedCount)}),
         .subSe = int(SystemSound::sys_Reward_MissionGet),
         .isCheckReturnTitle = false});
    co_yield ClientRequest::GetNotificationStatus();
    co_yield CommonLoadProc();
    UpdateListNodes();
}

void RankEventPointRewardList::OpenRankEventMissionList() {
    TapTo(MissionList::RANK_EVENT_TAG);
}

void RankEventPointRewardList::OpenRankEventRankingRewardList() {
    TapTo(RankEventRankRewardList::TAG);
}
