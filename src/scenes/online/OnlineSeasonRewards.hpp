#pragma once

#include "protocol/api/Rewards.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

// What players get for a season of rated battles.

/// What the player got at the end of the last season, for the rank that he reached or for his place.
class OnlineBattleSeasonRewardDialog : public DialogBase {
public:
    static constexpr const char* TAG = "OnlineBattleSeasonRewardDialog";
    enum class Mode { Season, Ranking };

    Ref<TextExpansion> seasonNameText, seasonTermText, typeSubjectText, rankNameText, rankingText, congratulationsText,
        rewardSubjectText;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<ItemIcon> itemPrototype;
    FIELDS_OF(DialogBase, seasonNameText, seasonTermText, typeSubjectText, rankIcon, rankNameText, rankingText,
              congratulationsText, rewardSubjectText, itemPrototype)

    using DialogBase::Setting;
    /// The number is the rank, or the place in the ranking.
    void Setup(Mode mode, std::int32_t seasonId, const std::vector<Zephyk::Api::RewardResult>& rewards,
               std::int32_t number);

private:
    Rows<ItemIcon> items;
};

/// What a rank, or a band of places, brings.
class OnlineSeasonRewardItem : public Component {
public:
    static constexpr std::int32_t OPEN_END = 2147483647; // as the last place of a band

    Ref<Image> ground;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> titleText;
    Ref<ScrollRect> scroll;
    Ref<ItemIcon> itemIcon; // the first of them is made from it
    FIELDS(ground, rankIcon, titleText, scroll, itemIcon)

    void SetupRank(const std::vector<Zephyk::Api::Item>& items, std::int32_t rank);
    void SetupPlaces(const std::vector<Zephyk::Api::Item>& items, std::int32_t min, std::int32_t max);
    /// What the player would get now stands out.
    void SetOwn(bool isOwn) { ground->sprite = isOwn ? "card-chosen" : "card"; }

private:
    void Show(const std::vector<Zephyk::Api::Item>& items, bool isRank, const std::string& title);

    Rows<ItemIcon> icons;
};
