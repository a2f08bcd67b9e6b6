#include "scenes/missions/MissionTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "scenes/missions/MissionListNode.hpp"
#include "scenes/missions/MissionSelect.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"

void AddMissionTypes(TypeTable& types) {
    types.Add<MissionList>("MissionList");
    types.Add<MissionListAll>("MissionListAll");
    types.Add<MissionListNode>("MissionListNode");
    types.Add<MissionSelect>("MissionSelect");
    types.Add<MissionSparkingLevelUpDialog>("MissionSparkingLevelUpDialog");
}
