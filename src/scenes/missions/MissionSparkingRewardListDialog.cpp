#include "scenes/missions/MissionSparkingRewardListDialog.hpp"

#include "data/master/CommonGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/MissionManager.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/OpenDialog.hpp"

void MissionSparkingRewardListDialog::Open() {
    if (MissionManager::UserLevel() < sparking_point_master::GetMaxUserRank())
        SceneRoot::Instance()->OpenScene(TAG);
    else
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(Localized("MIS_0301"), {}); });
}

void MissionSparkingRewardListDialog::SetUpScene() {
    constexpr std::int32_t MOST = 5;
    DialogBase::SetUpScene();
    const std::int32_t level = MissionManager::UserLevel();
    std::vector<MissionManager::LevelReward> rewards;
    for (std::int32_t next = level + 1; next <= level + MOST; next++)
        if (MissionManager::LevelReward reward = MissionManager::RewardOfLevel(next)) // the last level has no next one
            rewards.push_back(std::move(reward));
    rows.Show(ItemNodeBase, rewards,
              [](MissionSparkingRewardListNode& row, const auto& reward) { row.Setting(*reward, false); });
}
