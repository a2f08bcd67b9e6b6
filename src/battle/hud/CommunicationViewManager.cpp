#include "battle/hud/CommunicationViewManager.hpp"

#include "battle/peer/PeerNetworkManager.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

void CommunicationViewManager::Start() {
    playerTeam->SetActive(false);
    enemyTeam->SetActive(false);
}

/// Whose fault it is shows as it begins.
void CommunicationViewManager::Update() {
    const bool isWarned = PeerNetworkManager::IsExist() && PeerNetworkManager::Instance()->connectionWarning;
    if (std::exchange(isWarning, isWarned) == isWarned)
        return;
    const bool isPlayersFault = !Application::Current().GetDevice().isNetworkReachable;
    playerTeam->SetActive(isWarned && isPlayersFault);
    enemyTeam->SetActive(isWarned && !isPlayersFault);
}
