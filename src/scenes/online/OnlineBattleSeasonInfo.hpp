#pragma once

#include "protocol/messages/online/RatingMessages.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// A character with whom battles of this season bring more.
class OnlineTrendCharaItem : public Component {
public:
    Ref<NvCharacterIcon> unitIcon;
    Ref<TextExpansion> nameText, effectValText;
    FIELDS(unitIcon, nameText, effectValText)

    void Setup(const Zephyk::Api::TrendCharacter& favourite);
};

/// What a season of rated battles brings, for each rank and for each place, and who is worth more in it.
class OnlineBattleSeasonInfo : public SceneBase {
public:
    static constexpr const char* TAG = "OnlineBattleSeasonInfo";
    enum class Tab { SeasonReward, RankingReward, TrendChara };

    Ref<TextExpansion> seasonTitleText, seasonDateText;
    Ref<GameObject> noneObject;
    Ref<TabButtonGroup> tabButton;
    Ref<ScrollRect> scroll;
    Ref<OnlineSeasonRewardItem> rewardItem; // the rows are made from these two
    Ref<OnlineTrendCharaItem> charaItem;
    FIELDS_OF(SceneBase, seasonTitleText, seasonDateText, tabButton, scroll, noneObject, rewardItem, charaItem)
    OPERATIONS(OnTabButtonPressed)

    /// In the opener's onLoad: the season that is over, or the present one.
    void Setup(bool isLastSeason) { isNow = !isLastSeason; }
    Routine Load() override;
    void OnTabButtonPressed(int index);

private:
    using Rewards = std::vector<Zephyk::Api::SeasonReward>;

    bool isNow = true;
    Rewards rankRewards, placeRewards;
    std::vector<Zephyk::Api::TrendCharacter> favourites;
    Rows<OnlineSeasonRewardItem> rewardRows;
    Rows<OnlineTrendCharaItem> favouriteRows;
};
