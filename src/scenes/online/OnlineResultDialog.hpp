#pragma once

#include "protocol/messages/online/RatingMessages.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/online/PromotionSeries.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

// What a rated battle has done to the player's rank, besides his points.

/// A rank that is new to him, with its reward, or how the games stand that decide on the next one. Each mode has a
/// scene of its own.
class OnlineResultDialog : public DialogBase {
public:
    enum class Mode { FirstReward, PromotionStart, PromotionStatus, PromotionFailed };
    static constexpr std::array TAGS{"OnlineBattleRankUpReward", "PromotionGameStart", "PromotionGameState",
                                     "PromotionGameFailure"};

    std::string messageId;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> messageText;
    Maybe<PromotionSeries> series;
    Maybe<ItemIcon> rewardItem; // the others are made from it
    FIELDS_OF(DialogBase, messageId, rankIcon, messageText, series, rewardItem)

    using DialogBase::Setting;
    void SetupReward(const Zephyk::Api::FirstRankUpReward& reward);
    /// By the rank that the player has.
    void SetupPromotion(Mode mode, std::int32_t rank, const std::vector<Zephyk::Api::BattleResultForZephykApi>& games);

private:
    void ShowRank(std::int32_t rank);

    Rows<ItemIcon> rewards;
};

/// The games were won.
class OnlineResultRankUp : public DialogBase {
public:
    static constexpr const char* TAG = "PromotionGameSuccess";

    Ref<OnlineBattleRankIcon> leftIcon, rightIcon;
    Ref<TextExpansion> leftText, rightText;
    FIELDS_OF(DialogBase, leftIcon, leftText, rightIcon, rightText)

    using DialogBase::Setting;
    void Setup(std::int32_t beforeRank, std::int32_t afterRank);
};
