#include "scenes/online/OnlineSeasonRewards.hpp"

#include "data/ItemGains.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/OnlineFunction.hpp"
#include "shell/util/Utility.hpp"

void OnlineBattleSeasonRewardDialog::Setup(Mode mode, std::int32_t seasonId,
                                           const std::vector<Zephyk::Api::RewardResult>& rewards, std::int32_t number) {
    seasonNameText->SetText(OnlineFunction::GetSeasonName(seasonId));
    seasonTermText->SetText(OnlineFunction::GetSeasonTermYMD(seasonId));

    const bool isRanking = mode == Mode::Ranking;
    const std::string place = Utility::NumberText(number);
    rankIcon->GetGameObject().SetActive(!isRanking);
    rankNameText->SetText(isRanking ? "" : OnlineFunction::GetRankName(number));
    rankingText->SetText(isRanking ? Localized("STR_0408", {place}) : "");
    congratulationsText->GetGameObject().SetActive(isRanking);
    typeSubjectText->SetText(isRanking ? Localized("ONL_0205", {place}) : Localized("ONL_0201"));
    rewardSubjectText->SetText(Localized(isRanking ? "ONL_0206" : "ONL_0203"));
    if (!isRanking)
        rankIcon->Setup(number);
    items.Show(itemPrototype, rewards, [](ItemIcon& icon, const Zephyk::Api::RewardResult& reward) {
        icon.Setup(reward.item.categoryId, reward.item.itemId, reward.item.itemCount, false, false);
    });
    dialogText->GetGameObject().SetActive(ItemInsAdd::AreInPresentBox(rewards));
}

void OnlineSeasonRewardItem::SetupRank(const std::vector<Zephyk::Api::Item>& items, std::int32_t rank) {
    rankIcon->Setup(rank);
    Show(items, true, OnlineFunction::GetRankName(rank));
}

void OnlineSeasonRewardItem::SetupPlaces(const std::vector<Zephyk::Api::Item>& items, std::int32_t min,
                                         std::int32_t max) {
    const std::string first = Utility::NumberText(min);
    Show(items, false,
         min == max        ? Localized("STR_0408", {first})
         : max == OPEN_END ? Localized("ONL_0111", {first})
                           : Localized("ONL_0103", {first, Utility::NumberText(max)}));
}

void OnlineSeasonRewardItem::Show(const std::vector<Zephyk::Api::Item>& items, bool isRank, const std::string& title) {
    rankIcon->GetGameObject().SetActive(isRank);
    titleText->SetText(title);
    icons.Show(itemIcon, items, [](ItemIcon& icon, const Zephyk::Api::Item& item) {
        icon.Setup(item.categoryId, item.itemId, item.itemCount, false, true);
        icon.SetLongPressEvent(Bound(&icon, [shown = &icon] { shown->OpenName(); }));
    });
    scroll->SetNormalizedPosition(Axis::Horizontal, 0);
}
