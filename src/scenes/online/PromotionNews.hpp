#pragma once

#include "data/records/BattleRecords.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/online/PromotionSeries.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Tells how the player's rank has changed, or the games that decide on it, when no result of a battle did: a battle
/// that broke off counts, too. Each kind of news has a scene of its own.
class PromotionNews : public DialogBase {
public:
    enum class Kind { Start, State, Success, Failure, RankUpReward };
    static constexpr std::array TAGS{"PromotionGameStart", "PromotionGameState", "PromotionGameSuccess",
                                     "PromotionGameFailure", "OnlineBattleRankUpReward"};
    using Standing = Saved::Online::StandingInfo;

    std::string messageId;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> rankNameText, messageText;
    Maybe<PromotionSeries> series;
    FIELDS_OF(DialogBase, messageId, rankIcon, rankNameText, messageText, series)

    static Standing StandingOf(const Zephyk::Api::RatingTopInfoResponse& top);
    /// In the order in which they are told.
    static std::vector<Kind> Between(const Standing& before, const Standing& now);
    static Routine Tell(Kind kind, Zephyk::Api::RatingTopInfoResponse top);

    using DialogBase::Setting;
    void Setup(Kind kind, const Zephyk::Api::RatingTopInfoResponse& top);
};
