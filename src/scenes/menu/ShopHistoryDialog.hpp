#pragma once

#include "protocol/messages/shop/ShopMessages.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// What the player has bought for money lately.
class ShopHistoryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ShopHistoryDialog";

    Ref<IconScrollList> list;
    Ref<GameObject> notExistObject; // says that there is nothing
    FIELDS_OF(DialogBase, list, notExistObject)

    Routine Load() override;
};

class ShopHistoryItem : public IconBase {
public:
    Ref<TextExpansion> nameText, countText, dateText;
    FIELDS_OF(IconBase, nameText, countText, dateText)

    void Show(const Zephyk::Api::PurchaseLog& purchase);
};
