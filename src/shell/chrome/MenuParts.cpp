#include "shell/chrome/MenuParts.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

void Header::Start() {
    UIPanel::Start();
    Mirror::OwnItemInfo& owned = UserDataRoot::Instance()->userData->item;
    owned.changed.Add(Bound(this, [this, &owned] { UpdateView(owned.Stones()); }));
}

void Header::Dispose(bool isAdditube) {
    isActive = false;
    if (isAdditube || Display())
        SetDisplay(false);
}

void Footer::Start() {
    UIPanel::Start();
    UserDataRoot::Instance()->userData->notification.changed.Add(Bound(this, [this] { FooterUpdate(); }));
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
