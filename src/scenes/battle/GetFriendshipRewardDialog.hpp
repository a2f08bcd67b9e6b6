#pragma once

#include "protocol/api/Items.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// A character thanks the player for a battle with a present. A tap closes it.
class GetFriendshipRewardDialog : public DialogBase {
public:
    static constexpr const char* TAG = "GetFriendshipRewardDialog";

    Ref<GameObject> onePic; // where the character's picture goes
    Ref<TextExpansion> rankUpText, descriptionText;
    Ref<ItemIcon> itemIcon;
    FIELDS_OF(DialogBase, onePic, rankUpText, descriptionText, itemIcon)

    void Setup(std::int32_t characterId, const Zephyk::Api::Item& item, std::int32_t lap, std::int32_t beforePoint,
               std::int32_t afterPoint);
    Routine Load() override;
    void Dispose() override;

private:
    std::int32_t characterId = -1;
};
