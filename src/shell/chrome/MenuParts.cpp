#include "shell/chrome/MenuParts.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

void Header::Dispose(bool isAdditube) {
    isActive = false;
    if (isAdditube || Display())
        SetDisplay(false);
}

void Footer::FooterActive(const std::string& value) {
    sceneTag = value;
    SetDisplay(true);
}

void Footer::Dispose(const std::string& disposedTag) {
    if (sceneTag == disposedTag)
        sceneTag.clear();
}

void Footer::FooterUpdate() {
    const Mirror::NotificationData& waiting = UserDataRoot::Instance()->userData->notification;
    const Zephyk::Api::NotificationStatus& status = waiting.GetNotificationStatus();
    menuBadge->SetActive(status.missionCount > 0 || status.friendCount > 0 ||
                         waiting.PresentBadge() + waiting.LimitedPresentBadge() > 0);
}
