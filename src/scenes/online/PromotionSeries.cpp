#include "scenes/online/PromotionSeries.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "requests/OnlineFunction.hpp"

using Zephyk::Api::BattleResultForZephykApi;

void PromotionSeries::Setup(std::int32_t rank, const std::vector<BattleResultForZephykApi>& results) {
    const auto promotion = OnlineFunction::GetNextPromotionRankData(rank);
    const auto count = std::size_t(promotion ? promotion->rank_up_cond_value1 : 0);
    conditionText->SetText(promotion ? Localized("ONL_0013", {std::int64_t(count), promotion->rank_up_cond_value2})
                                     : "");
    std::vector<std::string> sprites(count, openSprite);
    for (std::size_t i = 0; i < std::min(count, results.size()); i++)
        sprites[i] = results[i] == BattleResultForZephykApi::Win ? wonSprite : otherSprite;
    games.Show(game, sprites, [](Image& place, const std::string& sprite) { place.sprite = sprite; });
}
