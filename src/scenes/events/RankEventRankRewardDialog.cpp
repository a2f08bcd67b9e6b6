#include "scenes/events/RankEventRankRewardDialog.hpp"

#include "data/ItemGains.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/events/RankEventFunction.hpp"

namespace {

/// When the player had that place. Once the next event is announced, the tables know nothing else of the last one.
std::string WhenOf(bool isDaily) {
    if (isDaily)
        return Localized("RKE_0315");
    if (Player().rankEventData.status < std::int32_t(RankEventStatus::Aggregate))
        return Localized("RKE_0316");
    const auto event = RankEventFunction::GetRankEvent();
    return event ? event->GetPlayPeriodString() : "";
}

}

void RankEventRankRewardDialog::Setup(const std::vector<Zephyk::Api::RewardResult>& rewards, std::int32_t rankNum,
                                      std::int32_t rankPercentNum, bool isDaily) {
    dialogTitle->SetText(Localized(isDaily ? "RKE_0314" : "RKE_0313"));
    rankEventNameText->SetText(RankEventFunction::GetRankEventName());
    rankEventTermText->SetText(WhenOf(isDaily));
    rankingText->SetText(RankEventFunction::GetPlaceText(rankNum, rankPercentNum));
    items.Show(itemPrototype, rewards, [](ItemIcon& icon, const Zephyk::Api::RewardResult& reward) {
        icon.Setup(reward.item.categoryId, reward.item.itemId, reward.item.itemCount, false, false);
    });
    dialogText->GetGameObject().SetActive(ItemInsAdd::AreInPresentBox(rewards));
}
