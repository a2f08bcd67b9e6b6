#pragma once

#include "data/records/BattleRecords.hpp"
#include "engine/core/Routine.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

/// Tells the player how his rank has changed, and the games that decide on it: one dialog after the other.
struct PromotionNews {
    enum class Status { None, Start, Now, Succeeded, Failed }; // as a result tells it
    using Standing = Saved::Online::StandingInfo;

    static Routine TellResult(Zephyk::Api::GetResultRatingBattleResponse result);

    /// Some battles end without a result on the screen: one that broke off counts, too.
    static Routine TellSince(Standing before, Zephyk::Api::RatingTopInfoResponse top);
    static Standing StandingOf(const Zephyk::Api::RatingTopInfoResponse& top);
};
