#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/rewards/RewardRows.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// What the player's next levels bring.
class MissionSparkingRewardListDialog : public DialogBase {
public:
    static constexpr const char* TAG = "MissionSparkingRewardListDialog";

    Ref<MissionSparkingRewardListNode> ItemNodeBase;
    FIELDS_OF(DialogBase, ItemNodeBase)

    /// Tells the player when there is no level left.
    static void Open();
    void SetUpScene() override;

private:
    Rows<MissionSparkingRewardListNode> rows;
};
