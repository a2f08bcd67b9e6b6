#include "scenes/missions/MissionManager.hpp"

#include "data/master/CommonGroup.hpp"
#include "scenes/missions/MissionNotice.hpp"
#include "shell/chrome/GeneralRoot.hpp"

Ref<MissionManager> MissionManager::Instance() {
    return GeneralRoot::Instance()->GetMissionManager();
}

void MissionManager::ShowCompleteNotice(bool active) {
    if (active && CompleteNotice)
        CompleteNotice->Show();
}

void MissionManager::ForceNoticeStop() {
    if (CompleteNotice)
        CompleteNotice->ForceStop();
}

void MissionManager::UpdateTotalUserExp(std::int64_t totalUserExp, std::int32_t level) {
    userExp = totalUserExp;
    userLevel = level;
}
