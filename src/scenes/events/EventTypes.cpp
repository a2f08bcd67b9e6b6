#include "scenes/events/EventTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/events/RankEventBoostCharacterList.hpp"
#include "scenes/events/RankEventExAnnouceDialog.hpp"
#include "scenes/events/RankEventPartyEquipDetail.hpp"
#include "scenes/events/RankEventRanking.hpp"

void AddEventTypes(TypeTable& types) {
    types.Add<RankEventBoostCharacterList>("RankEventBoostCharacterList");
    types.Add<RankEventExAnnouceDialog>("RankEventExAnnouceDialog");
    types.Add<RankEventPartyEquipDetail>("RankEventPartyEquipDetail");
    types.Add<RankEventRanking>("RankEventRanking");
    types.Add<RankEventRankingMaxScoreListItem>("RankEventRankingMaxScoreListItem");
}
