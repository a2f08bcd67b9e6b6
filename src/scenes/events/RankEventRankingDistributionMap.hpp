#pragma once

#include "engine/core/Rows.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How many points a part of all players has.
class RankEventRankingDistributionMapBorder : public Component {
public:
    static constexpr float MAP_TOP_Y = 368, MAP_BOTTOM_Y = 10; // of the best player, and of the last

    Ref<TextExpansion> percentageText, ptText;
    FIELDS(percentageText, ptText)

    /// As high on the map as the player who stands there. Hidden without a percentage.
    void Setup(std::int32_t percentage, std::int64_t points, float mapHeight);
};

/// Shows how far apart the players of a ranking event are.
class RankEventRankingDistributionMap : public Component {
public:
    Ref<RankEventRankingDistributionMapBorder> borderBase; // the others are made from it
    FIELDS(borderBase)

    void Setup(const Zephyk::Api::GetRankingEventRankingInfoResponse& reply, bool isDaily);

private:
    Rows<RankEventRankingDistributionMapBorder> borders;
};
