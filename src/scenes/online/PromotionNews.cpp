#include "scenes/online/PromotionNews.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "requests/OnlineFunction.hpp"
#include "shell/dialogs/Question.hpp"

using Zephyk::Api::RatingTopInfoResponse;

PromotionNews::Standing PromotionNews::StandingOf(const RatingTopInfoResponse& top) {
    const bool isPromotion = top.promotionBattleStatus != 0;
    return {.seasonId = top.seasonId,
            .rank = top.rank,
            .bestRank = top.bestRank,
            .promotionGames = isPromotion ? std::int32_t(top.promotionBattleWltab.size()) : Standing::NO_PROMOTION};
}

/// A new season begins anew. So does a device that knows nothing of the player yet.
std::vector<PromotionNews::Kind> PromotionNews::Between(const Standing& before, const Standing& now) {
    std::vector<Kind> news;
    if (before.seasonId != now.seasonId)
        return news;
    const bool wasPromotion = before.promotionGames != Standing::NO_PROMOTION,
               isPromotion = now.promotionGames != Standing::NO_PROMOTION;
    if (wasPromotion && !isPromotion)
        news.push_back(now.rank > before.rank ? Kind::Success : Kind::Failure);
    else if (isPromotion && !wasPromotion)
        news.push_back(Kind::Start);
    else if (now.promotionGames != before.promotionGames)
        news.push_back(Kind::State);
    if (now.bestRank > before.bestRank)
        news.push_back(Kind::RankUpReward);
    return news;
}

Routine PromotionNews::Tell(Kind kind, RatingTopInfoResponse top) {
    co_yield Question::In<PromotionNews>([kind, top](PromotionNews& dialog) { dialog.Setup(kind, top); },
                                         TAGS.at(std::size_t(kind)));
}

void PromotionNews::Setup(Kind kind, const RatingTopInfoResponse& top) {
    const auto wanted = OnlineFunction::GetNextPromotionRankData(top.rank);
    const bool isOnTheWay = kind == Kind::Start || kind == Kind::State;
    const std::int32_t rank = isOnTheWay && wanted ? wanted->battle_rank : top.rank;
    const std::string name = OnlineFunction::GetRankName(rank);
    rankIcon->Setup(rank);
    rankNameText->SetText(name);
    messageText->SetText(Localized(messageId, {name}));
    if (series)
        series->Setup(top.rank, top.promotionBattleWltab);
}
