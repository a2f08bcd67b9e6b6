#include "scenes/events/RankEventRankingDistributionMap.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "shell/util/Utility.hpp"

#include <ranges>

void RankEventRankingDistributionMapBorder::Setup(std::int32_t percentage, std::int64_t points, float mapHeight) {
    constexpr float WHOLE = 100;
    GetGameObject().SetActive(percentage > 0);
    percentageText->SetText(Localized("RKE_0102", {percentage}));
    ptText->SetText(Localized("RKE_0202", {points > 0 ? Utility::NumberText(points) : Localized("PRM_1000")}));
    GetTransform().anchoredPosition.y =
        MAP_TOP_Y - float(percentage) / WHOLE * (MAP_TOP_Y - MAP_BOTTOM_Y) - mapHeight / 2;
}

void RankEventRankingDistributionMap::Setup(const Zephyk::Api::GetRankingEventRankingInfoResponse& reply,
                                            bool isDaily) {
    const auto event = RankEventFunction::GetRankEvent();
    const ranking_event row = event ? *event : ranking_event(); // without percentages
    const std::array percentages =
        isDaily
            ? std::array{row.daily_border1, row.daily_border2, row.daily_border3, row.daily_border4, row.daily_border5}
            : std::array{row.total_border1, row.total_border2, row.total_border3, row.total_border4, row.total_border5};
    const std::array points{reply.border1Score, reply.border2Score, reply.border3Score, reply.border4Score,
                            reply.border5Score};
    const float height = GetTransform().Size().y;
    borders.Show(borderBase, std::views::iota(std::size_t(0), points.size()),
                 [&](RankEventRankingDistributionMapBorder& border, std::size_t i) {
                     border.Setup(percentages[i], points[i], height);
                 });
}
