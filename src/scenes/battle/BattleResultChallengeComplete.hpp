#pragma once

#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/icons/ItemIcon.hpp"

/// Celebrates a challenge that the player has met in a battle, or the first win there.
class BattleResultChallengeComplete : public CommonRewardDialog {
public:
    static constexpr const char* TAG = "BattleResultChallengeComplete";

    Ref<ItemIcon> rewardItemIcon;
    FIELDS_OF(CommonRewardDialog, rewardItemIcon)

    using CommonRewardDialog::Setting;
    void Setting(const ItemParamData& item, bool isFirstReward);
};
