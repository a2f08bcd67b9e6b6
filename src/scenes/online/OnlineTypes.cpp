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
    types.Add<FriendInvitations, OnlineBattleSeasonRewardDialog, AlertInputDialog, OnlineBattleHistory,
              OnlineBattleHistoryInfo, OnlineBattleHistoryItem, OnlineBattleSeasonInfo,
              OnlineBattleSeasonTrendCharaItem, OnlineBattleTop, OnlineRankingSuccessive, OnlineRankingSuccessiveItem,
              OnlineRankingTop, OnlineResultDialog, OnlineResultRankUp, RankingRow>();
}
