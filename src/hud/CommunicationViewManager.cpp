#include "hud/CommunicationViewManager.hpp"

#include "battle/peer/PeerNetworkManager.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

void CommunicationViewManager::Start() {
    playerTeam->SetActive(false);
    enemyTeam->SetActive(false);
}

/// Whose fault it is shows as it begins. It stays for as long as nobody knows who has left.
void CommunicationViewManager::Update() {
    const Ref<PeerNetworkManager> link = PeerNetworkManager::Instance();
    const bool isWarned = link && (link->connectionWarning || link->IsAskingServer());
    if (std::exchange(isWarning, isWarned) == isWarned)
        return;
    const bool isPlayersFault = !Application::Current().GetDevice().isNetworkReachable;
    playerTeam->SetActive(isWarned && isPlayersFault);
    enemyTeam->SetActive(isWarned && !isPlayersFault);
}
