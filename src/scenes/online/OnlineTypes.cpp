#include "scenes/online/OnlineTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "requests/FriendInvitations.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"

void AddOnlineTypes(TypeTable& types) {
    types.Add<FriendInvitations>("FriendInvitations");
    types.Add<OnlineBattleSeasonRewardDialog>("OnlineBattleSeasonRewardDialog");
    types.Add<OnlineRankingTop>("OnlineRankingTop");
    types.Add<RankingRow>("RankingRow");
}
