#pragma once

#include "protocol/messages/story/RankingEventMessages.hpp"
#include "scenes/events/RankEventRankingDistributionMap.hpp"
#include "scenes/online/RankingScene.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// A place in the ranking by single battles, with the party that won its points.
class RankEventRankingMaxScoreListItem : public RankingRow {
public:
    Ref<TextExpansion> userNameText;
    std::array<Ref<NvCharacterIcon>, 6> characterIcon;
    FIELDS_OF(RankingRow, userNameText, characterIcon)

    void Setup(const Zephyk::Api::RankingEventBestScoreRankingEntry& entry);
};

/// Who leads in the ranking event: by all points, by those of a day, or by the best single battle. By points the player
/// also sees his own place, and what others have.
class RankEventRanking : public RankingScene, public ComesAgain {
public:
    static constexpr const char* TAG = "RankEventRanking";
    enum class RankType { Non, TotalScore, DailyScore, MaxScore };

    Ref<TabButtonGroup> tabButtonGroup;
    Ref<ButtonExpansion> dateSwitchButton; // between today and yesterday
    Ref<TextExpansion> dailyTabText, dateSwitchButtonText, scoreLabelText, rankListLabelText, userRankText,
        userScoreText, lastUpdateText;
    Ref<GameObject> scoreRankRoot, maxScoreRankRoot; // each with its list
    Ref<TextExpansion> maxScoreLabelText, userMaxScoreText;
    Ref<RankEventRankingDistributionMap> rankDistMap;
    Ref<IconScrollList> maxScoreList;
    FIELDS_OF(RankingScene, tabButtonGroup, dateSwitchButton, dailyTabText, dateSwitchButtonText, scoreRankRoot,
              scoreLabelText, userRankText, userScoreText, lastUpdateText, rankListLabelText, rankDistMap,
              maxScoreRankRoot, maxScoreLabelText, userMaxScoreText, maxScoreList)
    OPERATIONS(OnTabButtonPressed, OnClickDateSwitch)

    /// In the opener's onLoad.
    void Setup(RankType type, bool isPreviousDay);
    Routine Load() override;
    Callback Again() const override;
    void OnTabButtonPressed(int index);
    void OnClickDateSwitch();

    void ShowPlace(RankingRow& row, std::size_t index) override;
    void OnPlace(std::size_t index) override;
    std::size_t PlaceCount() const override { return IsMaxScore() ? bestBattles.size() : places.size(); }
    bool HasNextPage() const override { return existsNextPage; }

protected:
    Routine FetchPage() override;
    IconScrollList& List() const override { return IsMaxScore() ? *maxScoreList : *rankingList; }

private:
    bool IsMaxScore() const { return rankType == RankType::MaxScore; }
    void StartTab();
    Routine TabUpdate();
    Routine FetchOwnPlace();
    void SetupLabel();
    void SetupInfo(const Zephyk::Api::GetRankingEventRankingInfoResponse& own);

    RankType rankType = RankType::TotalScore;
    bool prevDaily = false;
    std::vector<Zephyk::Api::RankingEventRankingEntry> places;
    std::vector<Zephyk::Api::RankingEventBestScoreRankingEntry> bestBattles;
    std::int32_t page = 1; // the next one
    int tabs = 0;          // shown so far: what an earlier one has asked for comes too late
    bool existsNextPage = false;
    RoutineHandle update;
};
