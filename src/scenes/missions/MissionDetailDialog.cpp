#include "scenes/missions/MissionDetailDialog.hpp"

void MissionDetailDialog::Setting(const MissionInfoData& mission) {
    isJump = false;
    dialogText->SetText(MissionFunction::GetMissionDetail(mission.missionId));
    const std::vector<ItemParamData> rewards = mission.AllRewards();
    for (std::size_t i = 0; i < NodeList.size(); i++)
        NodeList[i]->Setting(i < rewards.size() ? &rewards[i] : nullptr);
}
