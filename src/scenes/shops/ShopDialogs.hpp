#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "scenes/shops/WareView.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/StepButton.hpp"

// What a purchase asks and tells, one dialog after the other.

/// Something that is in a package, or comes on top.
class ShopItemIconNode : public Component {
public:
    Ref<ItemIcon> Icon;
    Ref<GameObject> OmakeIcon;
    FIELDS(Icon, OmakeIcon)
};

/// A thing in a package.
class ShopItemInfo : public Component {
public:
    Ref<ItemIcon> icon;
    Ref<TextExpansion> nameText;
    FIELDS(icon, nameText)
};

/// What a package holds, side by side, for who looks at its picture.
class ShopItemInfoDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ShopItemInfoDialog";

    Ref<ShopItemInfo> item;
    FIELDS_OF(DialogBase, item)

    /// More than two things make a list.
    static void Open(const Ware& package);
    using DialogBase::Setting;
    void Setting(const std::string& title, const std::vector<ItemParamData>& shown);

private:
    Rows<ShopItemInfo> items;
};

/// What it is, and what it leaves in the player's purse.
class WareDialog : public DialogBase {
public:
    Ref<WareView> view;
    Ref<ChangeRow> purse;
    Ref<TextExpansion> takeText;
    FIELDS_OF(DialogBase, view, purse, takeText)
    OPERATIONS(OnTake)

    void OnTake() { Agree(); }

protected:
    void Show(const Ware& shown, std::int32_t count);
};

/// Asks how many the player wants. What is too dear can be looked at.
class ShopProductConfirmationDialog : public WareDialog {
public:
    static constexpr const char* TAG = "ShopProductConfirmationDialog";

    Ref<GameObject> ContentsField;
    Ref<ShopItemIconNode> other_item;
    Ref<GameObject> NumSelectField;
    Ref<TextExpansion> NumLabel, NonCostLabel;
    Ref<ButtonExpansion> minButton, maxButton;
    Ref<StepButton> back_button, next_button;
    Ref<ButtonExpansion> takeButton;
    FIELDS_OF(WareDialog, ContentsField, other_item, NumSelectField, minButton, back_button, NumLabel, next_button,
              maxButton, NonCostLabel, takeButton)
    OPERATIONS_OF(WareDialog, OnLeft, OnRight, MinButton, MaxButton)

    using DialogBase::Setting;
    /// The callback hears of each count that the player looks at.
    void Setting(const Ware& offered, CallbackOf<std::int32_t> chosen);

    void OnLeft() { Select(mSelectNum - 1); }
    void OnRight() { Select(mSelectNum + 1); }
    void MinButton() { Select(1); }
    void MaxButton() { Select(ware.MostAtOnce()); }

private:
    void Select(std::int32_t count);
    void ShowContents();

    Ware ware;
    std::int32_t mSelectNum = 1;
    CallbackOf<std::int32_t> mFinishEvent;
    Rows<ShopItemIconNode> contents;
};

/// Asks once more before anything is spent.
class ShopPurchaseConfirmationDialog : public WareDialog {
public:
    static constexpr const char* TAG = "ShopPurchaseConfirmationDialog";
    FIELDS_OF(WareDialog)
    OPERATIONS_OF(WareDialog)

    using DialogBase::Setting;
    void Setting(const Ware& ware, std::int32_t count);
};

/// Tells where the goods are.
class ShopSuccessDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ShopSuccessDialog";

    Ref<ChangeRow> EquipField; // the room for equipment
    FIELDS_OF(DialogBase, EquipField)

    using DialogBase::Setting;
    void Setting(const Ware& ware, std::int32_t count);
};
