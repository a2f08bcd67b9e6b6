#include "scenes/missions/MissionSparkingRewardListDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/MissionManager.hpp"
#include "rules/shops/Ware.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

void MissionSparkingRewardListNode::Setting(const sparking_point_master& row, bool isClear) {
    constexpr int FIRST_LEVEL = 2; // nobody rises to the first one
    const std::int32_t type = row.sparking_point_reward_item_category, id = row.sparking_point_reward_item_id;
    ClearObject->SetActive(isClear);
    Level->SetText(std::to_string(row.sparking_point_reward_id + FIRST_LEVEL));
    Icon->Setup(ItemParamData{type, id, row.sparking_point_reward_item_num});
    ItemName->SetText(ItemParameter::GetItemName(type, id));
    ItemDetail->SetText(Ware::DetailsOf(type, id));
}

void MissionSparkingRewardListDialog::Open() {
    if (MissionManager::UserLevel() < sparking_point_master::GetMaxUserRank())
        OpenDialog(TAG);
    else
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(Localized("MIS_0301")); });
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
