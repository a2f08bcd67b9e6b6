#pragma once

#include "data/master/RatingGroup.hpp"
#include "scenes/online/RatedRanking.hpp"

/// The plate of a season: when it was, and the player's own place.
class OnlineRankingSeason : public Component {
public:
    Ref<TextExpansion> seasonName, seasonTime, ownPlace;
    FIELDS(seasonName, seasonTime, ownPlace)

    void Setup(std::int32_t seasonId, std::int32_t place);
};

/// A season, or one of those who led in it.
class OnlineRankingSuccessiveItem : public RankingRow {
public:
    Ref<OnlineRankingSeason> season;
    FIELDS_OF(RankingRow, season)

    void ShowSeason(std::int32_t seasonId, std::int32_t place);
};

/// Who led in the seasons of the last year, the latest first.
class OnlineRankingSuccessive : public RatedRanking {
public:
    static constexpr const char* TAG = "OnlineRankingSuccessive";
    FIELDS_OF(RatedRanking)

    Routine Load() override;
    void ShowPlace(RankingRow& row, std::size_t index) override;
    void OnPlace(std::size_t index) override;
    std::size_t PlaceCount() const override { return lines.size(); }
    bool HasNextPage() const override { return false; }

protected:
    Routine FetchPage() override;

private:
    struct Line {
        std::int32_t seasonId = 0;
        bool isSeason = false;
        Zephyk::Api::UserRankingInfo info; // above a season's players the player himself
    };
    std::vector<Line> lines;
};
