#pragma once

#include <cstdint>
#include <memory>

struct rating_battle_rank;

/// The ranks of rated battles.
struct UserParameter {
    /// The rank that the points reach, or the one after it. A player who rises needs more points for a rank than one
    /// who falls. Nothing when the table is empty.
    static std::shared_ptr<const rating_battle_rank> GetRatingBattleRankData(std::int64_t ratingPoint, bool isNext,
                                                                             bool isUp);
    static std::shared_ptr<const rating_battle_rank> GetMaxRatingBattleRankData();
};
