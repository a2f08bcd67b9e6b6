#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// How many stones the player has, and of which kind.
class ShopBalanceInquiryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ShopBalanceInquiryDialog";

    Ref<TextExpansion> CompensationNum, FreeNum, TotalNum; // bought, earned, together
    FIELDS_OF(DialogBase, CompensationNum, FreeNum, TotalNum)

    Routine Load() override;
};
