#pragma once

#include "protocol/api/Items.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// An item that comes with each draw.
class GachaBonusItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> nameText, detailText;
    FIELDS_OF(IconBase, itemIcon, nameText, detailText)

    void Setup(std::int32_t itemType, std::int32_t itemId, std::int32_t itemNum);
};

/// Tells what a pack gives beside the characters, before the player pays for it.
class GachaBonusDialog : public DialogBase {
public:
    static constexpr const char* TAG = "GachaBonusDialog";

    Ref<IconScrollList> scrollList;
    FIELDS_OF(DialogBase, scrollList)

    void Setup(std::int32_t newRewardPackId) { rewardPackId = newRewardPackId; }
    Routine Load() override;

protected:
    /// The title, what is said of the rewards, and each of them.
    struct Contents {
        std::string title, text;
        std::vector<Zephyk::Api::Item> items;
    };
    virtual Contents Read() const;

private:
    std::int32_t rewardPackId = -1;
};
