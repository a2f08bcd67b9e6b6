#include "scenes/missions/MissionBeginnerNotice.hpp"

#include "requests/MissionManager.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

void MissionBeginnerNotice::Setting() {
    const auto& missions = MissionManager::Instance()->MissionInfoList();
    GetGameObject().SetActive(std::ranges::count(missions, MissionType::Beginner, &MissionInfoData::type) > 0);
}

void MissionBeginnerNotice::OnSelect() {
    MissionManager::Instance()->currentMissionType = MissionType::Beginner;
    TapTo(MissionListAll::TAG);
}
