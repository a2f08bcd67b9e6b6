#pragma once

#include "engine/ui/Toolkit.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The games that decide on a promotion: how many are to be won, and how those so far have ended.
class PromotionSeries : public Component {
public:
    Ref<TextExpansion> conditionText;
    Ref<Image> game; // a place for each is made from it
    std::string wonSprite, otherSprite, openSprite;
    FIELDS(conditionText, game, wonSprite, otherSprite, openSprite)

    /// Of the first rank above this one that is guarded by such games.
    void Setup(std::int32_t rank, const std::vector<Zephyk::Api::BattleResultForZephykApi>& results);

private:
    Rows<Image> games;
};
