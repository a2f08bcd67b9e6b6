#include "scenes/missions/MissionDetailDialog.hpp"

#include "data/ItemParameter.hpp"
#include "rules/shops/Ware.hpp"

void MissionDetailDialogNode::Setting(const ItemParamData* item) {
    GetGameObject().SetActive(item != nullptr);
    if (!item)
        return;
    Icon->Setup(*item);
    Name->SetText(ItemParameter::GetItemName(item->itemType, item->itemId));
    Detail->SetText(Ware::DetailsOf(item->itemType, item->itemId));
}

void MissionDetailDialog::Setting(const MissionInfoData& mission) {
    dialogText->SetText(MissionFunction::GetMissionDetail(mission.missionId));
    buttons.back()->GetGameObject().SetActive(
        MissionFunction::HasScene(MissionFunction::GetMissionData(mission.missionId)->jump_type));
    const std::vector<ItemParamData> rewards = mission.AllRewards();
    for (std::size_t i = 0; i < NodeList.size(); i++)
        NodeList[i]->Setting(i < rewards.size() ? &rewards[i] : nullptr);
}
