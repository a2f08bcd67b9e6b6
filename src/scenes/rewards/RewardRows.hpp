#pragma once

#include "data/ItemParamData.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/icons/ItemIcon.hpp"

struct sparking_point_master;

/// What a mission brings.
class MissionDetailDialogNode : public Component {
public:
    Ref<ItemIcon> Icon;
    Ref<TextExpansion> Name, Detail;
    FIELDS(Icon, Name, Detail)

    /// Hidden without an item.
    void Setting(const ItemParamData* item);
};

/// What a level of the player brings.
class MissionSparkingRewardListNode : public Component {
public:
    Ref<GameObject> ClearObject; // on levels that are reached
    Ref<TextExpansion> Level, ItemName, ItemDetail;
    Ref<ItemIcon> Icon;
    FIELDS(ClearObject, Level, Icon, ItemName, ItemDetail)

    void Setting(const sparking_point_master& row, bool isClear);
};

/// A character who is worth more in the season of rated battles.
class OnlineBattleSeasonTrendCharaItem : public Component {
public:
    enum class BonusType { RatingPoint, Reward };
    struct Data {
        std::int32_t characterId = 0;
        BonusType trendBonusType = BonusType::RatingPoint;
        std::int32_t trendBonusValue = 0; // of rating points in ten thousandths
    };

    Ref<NvCharacterIcon> characterIcon;
    Ref<TextExpansion> statusNameText, characterNameText, flavorText;
    FIELDS(characterIcon, statusNameText, characterNameText, flavorText)

    void Setting(const Data& data);
};

/// Celebrates a challenge that the player has met in a battle, or the first win there.
class BattleResultChallengeComplete : public CommonRewardDialog {
public:
    static constexpr const char* TAG = "BattleResultChallengeComplete";

    Ref<ItemIcon> rewardItemIcon;
    FIELDS_OF(CommonRewardDialog, rewardItemIcon)

    using CommonRewardDialog::Setting;
    void Setting(const ItemParamData& item, bool isFirstReward);
};
