#include "shell/spare/RatingPointGageController.hpp"

#include "data/UserParameter.hpp"
#include "data/master/RatingGroup.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

/// From where a player falls out of a rank to where he rises out of it.
struct Span {
    std::shared_ptr<const rating_battle_rank> rank, next; // there is none above the highest

    explicit Span(std::int32_t battleRank)
        : rank(rating_battle_rank::GetData(battleRank)), next(rating_battle_rank::GetData(battleRank + 1)) {}

    std::int64_t Way() const { return std::max(next->rank_up_point - rank->rank_down_point, 1); }
    float Part(std::int64_t points) const {
        return next ? static_cast<float>(points - rank->rank_down_point) / static_cast<float>(Way()) : 1;
    }
};

}

void RatingPointGageController::SetupGage(std::int64_t ratingPoint) {
    StopGage();
    const Span span(UserParameter::GetRatingBattleRankData(ratingPoint, false, isUp)->battle_rank);
    gauge->SetGageValue(span.Part(ratingPoint));
    nextRatingPointText->SetText(Utility::NumberText(span.next ? span.next->rank_up_point - ratingPoint : 0));
}

void RatingPointGageController::SetupGage(std::int64_t beforeRatingPoint, std::int64_t afterRatingPoint,
                                          Callback gageUpdate, Callback callback) {
    SetupGage(beforeRatingPoint);
    updateGageCoroutine =
        StartCoroutine(MoveProc(beforeRatingPoint, afterRatingPoint, std::move(gageUpdate), std::move(callback)));
}

Routine RatingPointGageController::MoveProc(std::int64_t before, std::int64_t after, Callback gageUpdate,
                                            Callback callback) {
    const std::int32_t end = UserParameter::GetRatingBattleRankData(after, false, isUp)->battle_rank;
    std::int32_t rank = UserParameter::GetRatingBattleRankData(before, false, isUp)->battle_rank;
    while (Span(rank).next || rank > end) {
        const Span span(rank);
        const int step = rank < end ? 1 : rank > end ? -1 : 0;
        const std::int64_t way = span.next ? span.Way() : 0;
        co_yield UpdateGage(step == 0  ? span.Part(after)
                            : step > 0 ? 1
                                       : 0,
                            gageUpdateTime, [this, way](float part) {
                                nextRatingPointText->SetText(Utility::NumberText(
                                    way - static_cast<std::int64_t>(static_cast<float>(way) * part)));
                            });
        if (step == 0)
            break;
        rank += step;
        gauge->SetGageValue(step > 0 ? 0 : 1);
        gageUpdate();
    }
    updateGageCoroutine = {}; // it ends by itself
    SetupGage(after);
    callback();
}
