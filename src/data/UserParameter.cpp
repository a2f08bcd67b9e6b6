#include "data/UserParameter.hpp"

#include "data/master/RatingGroup.hpp"

#include <algorithm>

std::shared_ptr<const rating_battle_rank> UserParameter::GetRatingBattleRankData(std::int64_t ratingPoint, bool isNext,
                                                                                 bool isUp) {
    const auto ranks = rating_battle_rank::data();
    if (ranks.empty())
        return nullptr;
    const auto threshold = isUp ? &rating_battle_rank::rank_up_point : &rating_battle_rank::rank_down_point;
    const rating_battle_rank* const next = std::ranges::find_if(
        ranks.begin() + 1, ranks.end(), [=](std::int64_t points) { return points > ratingPoint; }, threshold);
    return ranks.Hold(isNext && next != ranks.end() ? next : next - 1);
}

std::shared_ptr<const rating_battle_rank> UserParameter::GetMaxRatingBattleRankData() {
    const auto ranks = rating_battle_rank::data();
    return ranks.empty() ? nullptr : ranks.Hold(ranks.end() - 1);
}
