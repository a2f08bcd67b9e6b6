#include "scenes/rewards/RewardRows.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "shell/chrome/SystemSound.hpp"

void MissionDetailDialogNode::Setting(const ItemParamData* item) {
    GetGameObject().SetActive(item != nullptr);
    if (!item)
        return;
    Icon->Setup(*item);
    Name->SetText(ItemParameter::GetItemName(item->itemType, item->itemId));
    Detail->SetText(ItemParameter::GetItemInfo(item->itemType, item->itemId));
}

void MissionSparkingRewardListNode::Setting(const sparking_point_master& row, bool isClear) {
    constexpr int FIRST_LEVEL = 2; // nobody rises to the first one
    const std::int32_t type = row.sparking_point_reward_item_category, id = row.sparking_point_reward_item_id;
    ClearObject->SetActive(isClear);
    Level->SetText(std::to_string(row.sparking_point_reward_id + FIRST_LEVEL));
    Icon->Setup(ItemParamData{type, id, row.sparking_point_reward_item_num});
    ItemName->SetText(ItemParameter::GetItemName(type, id));
    ItemDetail->SetText(ItemParameter::GetItemInfo(type, id));
}

void OnlineBattleSeasonTrendCharaItem::Setting(const Data& data) {
    constexpr float WHOLE = 10'000;
    characterIcon->Setting(data.characterId, true);
    statusNameText->SetText(CharacterParameterGenerator::Property(data.characterId)->character_card_number);
    characterNameText->SetText(NumberedText("CHARACTER_NAME_{0:D4}", data.characterId));
    const auto value = static_cast<float>(data.trendBonusValue);
    flavorText->SetText(data.trendBonusType == BonusType::RatingPoint ? Localized("ONL_2205", {value / WHOLE})
                                                                      : Localized("ONL_2206", {value}));
}

void BattleResultChallengeComplete::Setting(const ItemParamData& item, bool isFirstReward) {
    const std::string name = ItemParameter::GetItemName(item.itemType, item.itemId);
    Setting(Localized(isFirstReward ? "STR_8005" : "STR_8003"),
            Localized(isFirstReward ? "STR_8006" : "STR_8004", {name, item.count}),
            int(SystemSound::sys_Complete_Challenge), NO_SOUND);
    rewardItemIcon->Setup(item);
}
