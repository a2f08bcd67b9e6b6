#pragma once

#include "engine/core/Rows.hpp"
#include "protocol/api/Rewards.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/icons/ItemIcon.hpp"

/// The player has risen by a level or more.
class MissionSparkingLevelUpDialog : public CommonRewardDialog {
public:
    static constexpr const char* TAG = "MissionSparkingLevelUpDialog";

    Ref<TextExpansion> UserLevelText;
    Ref<ItemIcon> ItemIconList; // they are made from it
    FIELDS_OF(CommonRewardDialog, UserLevelText, ItemIconList)

    using CommonRewardDialog::Setting;
    /// With what all the levels together bring.
    void Setting(std::int32_t level, const std::vector<Zephyk::Api::RewardResult>& rewards);

private:
    Rows<ItemIcon> icons;
};
