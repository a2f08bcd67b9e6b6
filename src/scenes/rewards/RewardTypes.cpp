#include "scenes/rewards/RewardTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GachaCharaMedalDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "scenes/rewards/RewardRows.hpp"

void AddRewardTypes(TypeTable& types) {
    types.Add<BattleResultChallengeComplete>("BattleResultChallengeComplete");
    types.Add<DialogItemAcquisitionDialog>("DialogItemAcquisitionDialog");
    types.Add<GachaCharaMedalDialog>("GachaCharaMedalDialog");
    types.Add<GetOrRankUp>("GetOrRankUp");
    types.Add<MissionDetailDialogNode>("MissionDetailDialogNode");
    types.Add<MissionSparkingRewardListNode>("MissionSparkingRewardListNode");
    types.Add<OnlineBattleSeasonTrendCharaItem>("OnlineBattleSeasonTrendCharaItem");
    types.Add<PresentItemListItem>("PresentItemListItem");
}
