#pragma once

#include "scenes/rewards/ItemListDialog.hpp"

/// Tells what a pack gives beside the characters, before the player pays for it.
class GachaBonusDialog : public ItemListDialog {
public:
    static constexpr const char* TAG = "GachaBonusDialog";
    FIELDS_OF(ItemListDialog)

    using ItemListDialog::Setup;
    void Setup(std::int32_t rewardPackId);
};
