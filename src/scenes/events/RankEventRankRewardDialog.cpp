#include "scenes/events/RankEventRankRewardDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/events/RankEventFunction.hpp"

void RankEventRankRewardDialog::Setup(const std::vector<Zephyk::Api::RewardResult>& rewards, std::int32_t rankNum,
                                      std::int32_t rankPercentNum, bool isDaily) {
    dialogTitle->SetText(Localized(isDaily ? "RKE_0314" : "RKE_0313"));
    rankEventNameText->SetText(RankEventFunction::GetRankEventName());
    const auto event = RankEventFunction::GetRankEvent();
    const std::int32_t status = UserDataRoot::Instance()->userData->rankEventData.status;
    const bool isNextOpen = !isDaily && status == std::int32_t(RankEventStatus::Open);
    rankEventTermText->SetText(event && !isNextOpen ? event->GetPlayPeriodString() : ""); // else those of the next
    rankingText->SetText(RankEventFunction::GetPlaceText(rankNum, rankPercentNum));
    items.Show(itemPrototype, rewards, [](ItemIcon& icon, const Zephyk::Api::RewardResult& reward) {
        icon.Setup(reward.item.categoryId, reward.item.itemId, reward.item.itemCount, false, false);
    });
}
