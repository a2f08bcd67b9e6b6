#pragma once

#include "scenes/online/RatedRanking.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// Who leads in the rated battles, in this season or in the last one. Of the last one the player also sees his own
/// place.
class OnlineRankingTop : public RatedRanking, public ComesAgain {
public:
    static constexpr const char* TAG = "OnlineRankingTop";
    static constexpr std::size_t TOP_RUNKING_MAX = 100; // then no further page is fetched
    enum class Mode { Now, Pre };

    Ref<TextExpansion> seasonTitleText, seasonDateText;
    Ref<TabButtonGroup> tabButton;
    Ref<ScrollRect> scroll;
    Ref<ButtonExpansion> seasonDetailButton, pastButton, successiveButton;
    FIELDS_OF(RatedRanking, seasonTitleText, seasonDateText, tabButton, scroll, seasonDetailButton, pastButton,
              successiveButton)
    OPERATIONS(OnTabButtonPressed, OnClickSeasonDetail, OnClickPast, OnClickSuccessive)

    /// In the opener's onLoad.
    void Setup(Mode newMode);
    Routine Load() override;
    Callback Again() const override;
    void OnTabButtonPressed(int index);
    void OnClickSeasonDetail();
    void OnClickPast();
    void OnClickSuccessive();

    void ShowPlace(RankingRow& row, std::size_t index) override;
    void OnPlace(std::size_t index) override;
    std::size_t PlaceCount() const override { return Shown().size(); }
    bool HasNextPage() const override { return tab == Tab::World && existsNextPage; }

protected:
    Routine FetchPage() override;

private:
    using Ranking = std::vector<Zephyk::Api::UserRankingInfo>;
    enum class Tab { World, Player };

    const Ranking& Shown() const { return tab == Tab::World ? worldRankingList : playerRankingList; }
    Routine FetchSeason();
    Routine FetchNextPage();
    Routine FetchOwnPlace();
    void ShowSeason();
    void ShowTab();

    Mode mode = Mode::Now;
    Tab tab = Tab::World;
    Ranking worldRankingList, playerRankingList;
    std::int16_t ownRefusal = 0; // why the player's own place isn't there
    std::int32_t nextPage = 1;
    bool existsNextPage = true;
};
