#include "scenes/missions/MissionListAll.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "shell/framework/WayBack.hpp"

#include <algorithm>

Routine MissionListAll::Load() {
    SetBack(Free(&WayBack::GoBack));
    co_yield LoadMissions(MissionHolder::BannerType::MissionListSmall);
    userInfoArea->Init();
    ShowBanners();
}

/// Begins with the type that the opener wants, or with the first there is.
void MissionListAll::ShowBanners() {
    types.clear();
    std::ranges::copy_if(TYPES, std::back_inserter(types), [](MissionType type) { return !MissionsOf(type).empty(); });
    const auto wanted = std::ranges::find(types, MissionManager::Instance()->currentMissionType);
    const int page = wanted == types.end() ? 0 : int(wanted - types.begin());
    scrollBanner->GetGameObject().SetActive(!types.empty());
    scrollBanner->SetGetBadgeNum([this](int index) { // of a banner that may be gone
        return std::size_t(index) < types.size() ? int(Complete(MissionsOf(types[std::size_t(index)])).size()) : 0;
    });
    scrollBanner->PageChangeUpdateEvent = Bound(this, [this](int index) { ShowType(index); });
    if (!types.empty())
        scrollBanner->Setting(page, int(types.size()), [this](int index) {
            return AssetHolderRoot::Instance()->missionHolder->GetBannerData(
                int(types.at(std::size_t(index))), MissionHolder::BannerType::MissionListSmall);
        });
    ShowType(page);
}

void MissionListAll::ShowType(int page) {
    if (std::size_t(page) < types.size())
        MissionManager::Instance()->currentMissionType = types[std::size_t(page)];
    ShowMissions();
}

void MissionListAll::ShowMissions() {
    const MissionType type = MissionManager::Instance()->currentMissionType;
    shown = MissionsOf(type);
    nameText->SetText(NameOf(type));
    Complete(shown).empty() ? lumpReward->Disable(true) : lumpReward->Active();
    listEmptyTextObj->SetActive(shown.empty());
    ShowIn(*scrollList, type);
    if (scrollBanner->CurrentIndex() >= 0) // from its first frame on
        scrollBanner->UpdateBadge();
}

void MissionListAll::LumpGainRewardEvent() {
    Receive(Complete(shown));
}
