#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/StepButton.hpp"

/// Sells an item, as often as the player likes, until he closes it.
class ItemSaleDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemSaleDialog";

    Ref<ItemIcon> mainIcon;
    Ref<TextExpansion> nameText, detailText, sellNumText, haveNumText, priceText, havePriceText;
    Ref<StepButton> minusButton, plusButton;
    Ref<ButtonExpansion> sellButton;
    FIELDS_OF(DialogBase, mainIcon, nameText, detailText, haveNumText, minusButton, sellNumText, plusButton, priceText,
              havePriceText, sellButton)
    OPERATIONS(OnClickMinus, OnClickPlus, OnClickSell)

    /// The price is that of one. When a sale would bring more zeny than the player can hold, the dialog sells nothing
    /// and closes, and tells `tooMany` how many those were.
    void Setup(std::int32_t type, std::int32_t id, std::int32_t price, CallbackOf<std::int32_t> tooMany);

    void OnClickMinus() { Count(sellNum - 1); }
    void OnClickPlus() { Count(sellNum + 1); }
    void OnClickSell();

    static Routine SellItemProc(std::int32_t type, std::int32_t id, std::int32_t count);

private:
    void Reset();
    void Count(std::int32_t number);
    void ShowSale();
    Routine SellProc();

    std::int32_t itemType = 0, itemId = 0, price = 0;
    std::int32_t sellNum = 0, haveNum = 0;
    CallbackOf<std::int32_t> tooMany;
    bool isSelling = false;
};
