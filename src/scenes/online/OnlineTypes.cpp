#include "scenes/online/OnlineTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "requests/FriendInvitations.hpp"
#include "scenes/online/AlertInputDialog.hpp"
#include "scenes/online/OnlineBattleHistory.hpp"
#include "scenes/online/OnlineBattleHistoryInfo.hpp"
#include "scenes/online/OnlineBattleSeasonInfo.hpp"
#include "scenes/online/OnlineBattleSeasonTrendCharaItem.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/online/OnlineRankingSuccessive.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "scenes/online/OnlineResultDialog.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"

void AddOnlineTypes(TypeTable& types) {
    types.Add<FriendInvitations>("FriendInvitations");
    types.Add<OnlineBattleSeasonRewardDialog>("OnlineBattleSeasonRewardDialog");
    types.Add<AlertInputDialog>("AlertInputDialog");
    types.Add<OnlineBattleHistory>("OnlineBattleHistory");
    types.Add<OnlineBattleHistoryInfo>("OnlineBattleHistoryInfo");
    types.Add<OnlineBattleHistoryItem>("OnlineBattleHistoryItem");
    types.Add<OnlineBattleSeasonInfo>("OnlineBattleSeasonInfo");
    types.Add<OnlineBattleSeasonTrendCharaItem>("OnlineBattleSeasonTrendCharaItem");
    types.Add<OnlineBattleTop>("OnlineBattleTop");
    types.Add<OnlineRankingSuccessive>("OnlineRankingSuccessive");
    types.Add<OnlineRankingSuccessiveItem>("OnlineRankingSuccessiveItem");
    types.Add<OnlineRankingTop>("OnlineRankingTop");
    types.Add<OnlineResultDialog>("OnlineResultDialog");
    types.Add<OnlineResultRankUp>("OnlineResultRankUp");
    types.Add<RankingRow>("RankingRow");
}
