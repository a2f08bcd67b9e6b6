#include "scenes/missions/MissionTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/missions/MissionDetailDialog.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "scenes/missions/MissionListNode.hpp"
#include "scenes/missions/MissionSelect.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/missions/MissionSparkingRewardListDialog.hpp"

void AddMissionTypes(TypeTable& types) {
    types.Add<MissionDetailDialog, MissionList, MissionListAll, MissionListNode, MissionSelect,
              MissionSparkingLevelUpDialog, MissionSparkingRewardListDialog>();
}
