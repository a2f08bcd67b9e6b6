#include "scenes/online/PromotionNews.hpp"

#include "scenes/online/OnlineResultDialog.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

using namespace Zephyk::Api;
using enum OnlineResultDialog::Mode;

namespace {

Question Reward(const FirstRankUpReward& reward) {
    return Question::In<OnlineResultDialog>([reward](OnlineResultDialog& dialog) { dialog.SetupReward(reward); },
                                            OnlineResultDialog::TAGS[std::size_t(FirstReward)]);
}

Question Promotion(OnlineResultDialog::Mode mode, std::int32_t rank,
                   const std::vector<BattleResultForZephykApi>& games) {
    return Question::In<OnlineResultDialog>(
        [=](OnlineResultDialog& dialog) { dialog.SetupPromotion(mode, rank, games); },
        OnlineResultDialog::TAGS[std::size_t(mode)]);
}

Question RankUp(std::int32_t before, std::int32_t after) {
    return Question::In<OnlineResultRankUp>([=](OnlineResultRankUp& dialog) { dialog.Setup(before, after); });
}

}

Routine PromotionNews::TellResult(GetResultRatingBattleResponse result) {
    std::ranges::sort(result.firstRankUpRewardList, {}, &FirstRankUpReward::rank);
    for (const FirstRankUpReward& reward : result.firstRankUpRewardList)
        co_yield Reward(reward);
    const std::int32_t before = result.afterRank - result.rankDelta;
    const auto status = Status(result.promotionBattleStatus);
    if (status == Status::Start)
        co_yield Promotion(PromotionStart, before, result.promotionBattleWltab);
    else if (status == Status::Now)
        co_yield Promotion(PromotionStatus, before, result.promotionBattleWltab);
    else if (status == Status::Succeeded)
        co_yield RankUp(before, result.afterRank);
    else if (status == Status::Failed)
        co_yield Promotion(PromotionFailed, result.afterRank, result.promotionBattleWltab);
}

PromotionNews::Standing PromotionNews::StandingOf(const RatingTopInfoResponse& top) {
    const bool isPromotion = top.promotionBattleStatus != 0;
    return {.seasonId = top.seasonId,
            .rank = top.rank,
            .bestRank = top.bestRank,
            .promotionGames = isPromotion ? std::int32_t(top.promotionBattleWltab.size()) : Standing::NO_PROMOTION};
}

/// A new season begins anew. So does a device that knows nothing of the player yet.
Routine PromotionNews::TellSince(Standing before, RatingTopInfoResponse top) {
    const Standing now = StandingOf(top);
    if (before.seasonId != now.seasonId)
        co_return;
    const bool wasPromotion = before.promotionGames != Standing::NO_PROMOTION,
               isPromotion = now.promotionGames != Standing::NO_PROMOTION;
    const bool hasRisen = now.rank > before.rank && (now.bestRank > before.bestRank || (wasPromotion && !isPromotion));
    if (hasRisen)
        co_yield RankUp(before.rank, now.rank);
    if (isPromotion && now.promotionGames != before.promotionGames)
        co_yield Promotion(wasPromotion ? PromotionStatus : PromotionStart, now.rank, top.promotionBattleWltab);
    else if (wasPromotion && !isPromotion && !hasRisen)
        co_yield Promotion(PromotionFailed, now.rank, {});
}
