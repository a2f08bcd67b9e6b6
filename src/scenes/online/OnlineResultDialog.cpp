#include "scenes/online/OnlineResultDialog.hpp"

#include "data/ItemGains.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/OnlineFunction.hpp"

using namespace Zephyk::Api;

void OnlineResultDialog::SetupReward(const FirstRankUpReward& reward) {
    ShowRank(reward.rank);
    rewards.Show(rewardItem, reward.rewards, [](ItemIcon& icon, const RewardResult& given) {
        icon.Setup(given.item.categoryId, given.item.itemId, given.item.itemCount, false, false);
    });
    dialogText->GetGameObject().SetActive(ItemInsAdd::AreInPresentBox(reward.rewards));
}

void OnlineResultDialog::SetupPromotion(Mode mode, std::int32_t rank,
                                        const std::vector<BattleResultForZephykApi>& games) {
    const auto wanted = OnlineFunction::GetNextPromotionRankData(rank);
    ShowRank(mode == Mode::PromotionFailed || !wanted ? rank : wanted->battle_rank);
    series->Setup(rank, games);
    series->GetGameObject().SetActive(mode != Mode::PromotionFailed || !games.empty()); // else they are forgotten
}

void OnlineResultDialog::ShowRank(std::int32_t rank) {
    rankIcon->Setup(rank);
    messageText->SetText(Localized(messageId, {OnlineFunction::GetRankName(rank)}));
}

void OnlineResultRankUp::Setup(std::int32_t beforeRank, std::int32_t afterRank) {
    leftIcon->Setup(beforeRank);
    leftText->SetText(OnlineFunction::GetRankName(beforeRank));
    rightIcon->Setup(afterRank);
    rightText->SetText(OnlineFunction::GetRankName(afterRank));
}
