#include "scenes/missions/MissionSelect.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/widgets/ShowPicture.hpp"

Routine MissionSelect::Load() {
    co_yield LoadMissions(MissionHolder::BannerType::MissionListLarge);
    userInfoArea->Init();
    ShowMissions();
}

void MissionSelect::ShowMissions() {
    shown.clear();
    for (std::size_t i = 0; i < TYPES.size(); i++) {
        const MissionType type = TYPES[i];
        const std::vector<MissionInfoData> missions = MissionsOf(type);
        shown.insert(shown.end(), missions.begin(), missions.end());
        MissionSelectNode& node = *nodeList[i];
        node.GetGameObject().SetActive(!missions.empty());
        node.nameText->SetText(NameOf(type));
        node.badge->SetNumber(int(Complete(missions).size()));
        ShowPicture(*node.bannerImage, AssetHolderRoot::Instance()->missionHolder->GetBannerData(
                                           int(type), MissionHolder::BannerType::MissionListLarge));
        node.button->AddOnClickEvent(Free([type] {
            MissionManager::Instance()->currentMissionType = type;
            TapTo(MissionListAll::TAG);
        }));
    }
    const std::size_t complete = Complete(shown).size();
    complete == 0 ? lumpReward->Disable(true) : lumpReward->Active();
    lumpBadge->SetNumber(int(complete));
}

void MissionSelect::LumpGainRewardEvent() {
    Receive(Complete(shown));
}
