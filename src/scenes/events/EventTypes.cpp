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
    types
        .Add<RankEventBoostCharacterList, RankEventExAnnouceDialog, RankEventPartyEquipDetail, RankEventPointRewardList,
             RankEventPointRewardListNode, RankEventRankRewardDialog, RankEventRankRewardList, RankEventRankRewardNode,
             RankEventRanking, RankEventRankingMaxScoreListItem, RankEventTop>();
}
