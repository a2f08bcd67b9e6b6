#include "scenes/events/EventTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/events/RankEventBoostCharacterList.hpp"
#include "scenes/events/RankEventExAnnouceDialog.hpp"
#include "scenes/events/RankEventPartyEquipDetail.hpp"
#include "scenes/events/RankEventPointRewardList.hpp"
#include "scenes/events/RankEventRankRewardDialog.hpp"
#include "scenes/events/RankEventRankRewardList.hpp"
#include "scenes/events/RankEventRanking.hpp"
#include "scenes/events/RankEventTop.hpp"

void AddEventTypes(TypeTable& types) {
    types.Add<RankEventBoostCharacterList>("RankEventBoostCharacterList");
    types.Add<RankEventExAnnouceDialog>("RankEventExAnnouceDialog");
    types.Add<RankEventPartyEquipDetail>("RankEventPartyEquipDetail");
    types.Add<RankEventPointRewardList>("RankEventPointRewardList");
    types.Add<RankEventPointRewardListNode>("RankEventPointRewardListNode");
    types.Add<RankEventRankRewardDialog>("RankEventRankRewardDialog");
    types.Add<RankEventRankRewardList>("RankEventRankRewardList");
    types.Add<RankEventRankRewardNode>("RankEventRankRewardNode");
    types.Add<RankEventRanking>("RankEventRanking");
    types.Add<RankEventRankingMaxScoreListItem>("RankEventRankingMaxScoreListItem");
    types.Add<RankEventTop>("RankEventTop");
}
