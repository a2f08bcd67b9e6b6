#include "scenes/online/OnlineBattleSeasonInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "shell/framework/WayBack.hpp"

#include <set>

using namespace Zephyk::Api;

namespace {

/// What each rank of the game brings, one by one. Whatever a server says of others is left out, and of two rewards for
/// a rank the first counts.
std::vector<SeasonReward> ByRank(const std::vector<SeasonReward>& rewards) {
    std::set<std::int32_t> listed;
    std::vector<SeasonReward> byRank;
    const MasterRows<rating_battle_rank> ranks = rating_battle_rank::data();
    for (const SeasonReward& reward : rewards)
        for (std::size_t i = ranks.size(); i-- > 0;)
            if (const std::int32_t rank = ranks[i].battle_rank;
                reward.minRank <= rank && rank <= reward.maxRank && listed.insert(rank).second)
                byRank.push_back({rank, rank, reward.rewardList});
    return byRank;
}

}

void OnlineTrendCharaItem::Setup(const TrendCharacter& favourite) {
    constexpr std::array TEXTS{"ONL_0108", "ONL_0109"};
    const auto type = std::size_t(favourite.trendBonusType);
    unitIcon->Setting(favourite.characterId, false);
    nameText->SetText(CharacterFunction::GetCardName(favourite.characterId));
    effectValText->SetText(type < TEXTS.size() ? Localized(TEXTS[type], {favourite.trendBonusValue}) : "");
}

Routine OnlineBattleSeasonInfo::Load() {
    SetBack(Free(&WayBack::GoBack));
    co_yield OnlineFunction::UpdateSeason();
    if (isNow) {
        rankRewards = Player().onlineData.topInfo.seasonReward;
        placeRewards = Player().onlineData.topInfo.seasonRankingReward;
        favourites = Player().onlineData.topInfo.trendCharacter;
    } else {
        AnswerOf<GetPrevSeasonRewardResponse> last;
        co_yield ClientRequest::GetPrevSeasonReward(last.Hand());
        rankRewards = last ? last->prevSeasonReward : Rewards();
        placeRewards = last ? last->prevSeasonRankingReward : Rewards();
    }
    rankRewards = ByRank(rankRewards);
    seasonTitleText->SetText(OnlineFunction::GetSeasonName(isNow ? Player().onlineData.topInfo.seasonId
                                                                 : Player().onlineData.topInfo.prevSeasonId));
    seasonDateText->SetText(isNow ? OnlineFunction::GetSeasonTerm(Player().onlineData.topInfo.beginDate,
                                                                  Player().onlineData.topInfo.endDate)
                                  : OnlineFunction::GetSeasonTerm(Player().onlineData.topInfo.prevSeasonId));
    tabButton->tabButtons[std::size_t(Tab::TrendChara)]->GetGameObject().SetActive(isNow);
    tabButton->Setup(0);
    OnTabButtonPressed(0);
}

void OnlineBattleSeasonInfo::OnTabButtonPressed(int index) {
    const auto tab = Tab(index);
    const bool isRank = tab == Tab::SeasonReward;
    const Rewards rewards = isRank ? rankRewards : tab == Tab::RankingReward ? placeRewards : Rewards();
    const std::int32_t own = !isNow   ? 0
                             : isRank ? Player().onlineData.topInfo.rank
                                      : Player().onlineData.topInfo.seasonRanking;
    rewardRows.Show(rewardItem, rewards, [&](OnlineSeasonRewardItem& row, const SeasonReward& reward) {
        if (isRank)
            row.SetupRank(reward.rewardList, reward.minRank);
        else
            row.SetupPlaces(reward.rewardList, reward.minRank, reward.maxRank);
        row.SetOwn(own > 0 && reward.minRank <= own && own <= reward.maxRank);
    });
    const auto shown = tab == Tab::TrendChara ? favourites : std::vector<TrendCharacter>();
    favouriteRows.Show(charaItem, shown,
                       [](OnlineTrendCharaItem& row, const TrendCharacter& favourite) { row.Setup(favourite); });
    noneObject->SetActive(rewards.empty() && shown.empty());
    scroll->StopMovement();
    scroll->SetNormalizedPosition(Axis::Vertical, 1);
}
