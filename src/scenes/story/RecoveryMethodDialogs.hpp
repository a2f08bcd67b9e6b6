#pragma once

#include "data/master/ItemGroup.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/StepButton.hpp"

/// A way to recover stamina.
struct StaminaRecovery {
    enum class Way { None, Tank, Item, Stones };

    Way way = Way::None;
    std::int32_t itemId = -1;
    std::int32_t amount = 0; // what the tank holds, the number of items, or the price in stones
};

/// Offers all ways there are now: the tank, what there is to drink, and stones.
class RecoveryMethodSelectDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RecoveryMethodSelectDialog";

    Ref<IconScrollList> list;
    FIELDS_OF(DialogBase, list)

    /// Before it closes, it tells the chosen way. A number of items is still to be asked for.
    void Setup(CallbackOf<StaminaRecovery> choose);

    /// A way as the player sees it. Without any amount it can't be chosen.
    struct Offer {
        StaminaRecovery recovery;
        std::string sprite, name, detail, amount;
        bool isOpen = false;
    };
};

/// A row of that dialog.
class RecoveryMethodSelectItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> icon;
    Ref<TextExpansion> nameText, detailText, amountText;
    FIELDS_OF(IconBase, button, icon, nameText, detailText, amountText)

    void Show(const RecoveryMethodSelectDialog::Offer& offer, Callback choose);
};

/// Asks how many of an item are to be used: no more than it takes to be fit again.
class RecoveryMethodCountDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RecoveryMethodCountDialog";

    Ref<Image> icon;
    Ref<TextExpansion> nameText, detailText, ownedText, countText;
    Ref<ButtonExpansion> minButton, maxButton, useButton;
    Ref<StepButton> minusButton, plusButton;
    FIELDS_OF(DialogBase, icon, nameText, detailText, ownedText, minButton, minusButton, countText, plusButton,
              maxButton, useButton)
    OPERATIONS(OnClickMin, OnClickMinus, OnClickPlus, OnClickMax, OnYes)

    /// Tells the number if the player agrees.
    void Setup(std::int32_t itemId, CallbackOf<std::int32_t> use);

    void OnClickMin() { UpdateItem(1); }
    void OnClickMinus() { UpdateItem(count - 1); }
    void OnClickPlus() { UpdateItem(count + 1); }
    void OnClickMax() { UpdateItem(RecoveryItemMax()); }
    void OnYes();

private:
    std::int32_t RecoveryItemMax() const;
    void UpdateItem(std::int32_t newCount);

    CallbackOf<std::int32_t> use;
    std::int32_t itemId = -1, owned = 0, count = 1;
};
