#pragma once

#include "protocol/api/Rewards.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"

/// Shows what has come with a draw beside the characters.
class GachaBonusGetDialog : public DialogItemAcquisitionDialog {
public:
    static constexpr const char* TAG = "GachaBonusGetDialog";
    FIELDS_OF(DialogItemAcquisitionDialog)
    OPERATIONS_OF(DialogItemAcquisitionDialog)

    void Setup(const std::vector<Zephyk::Api::RewardResult>& rewardList);
};
