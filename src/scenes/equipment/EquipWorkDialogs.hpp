#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/equipment/EquipPerformance.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralEquipIcon.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// Asks before materials and Buttons are paid for equipment, and tells what it may become.
class EquipConfirmationDialog : public DialogBase {
public:
    static constexpr const char* TAG = "EquipConfirmationDialog";
    using MODE = EquipFunction::MODE;

    Ref<GeneralEquipIcon> EquipIcon;
    Ref<TextExpansion> EquipName, AbilityDetailLabel, ButtonLabel;
    Ref<EquipPerformance> Performance;
    Ref<EquipAbilityValue> AbilityDetailTextBase;
    Ref<GeneralSmallSoulIcon> Cost;
    FIELDS_OF(DialogBase, EquipIcon, EquipName, AbilityDetailLabel, ButtonLabel, Performance, AbilityDetailTextBase,
              Cost)
    OPERATIONS(OnDecide)

    using DialogBase::Setting;
    void Setting(const EquipFunction::EquipItem& item, MODE mode, const std::vector<ItemParamData>& cost);
    void OnDecide() { Agree(); }

private:
    Rows<EquipAbilityValue> abilities;
    Rows<GeneralSmallSoulIcon> costs;
};

/// The piece that was made, or has become better, and the ability that it got.
class EquipPowerupDoneDialog : public DialogBase {
public:
    static constexpr const char* TAG = "EquipPowerupDoneDialog";

    Ref<TextExpansion> FinishLabel, EquipName, AbilityText;
    Ref<GeneralEquipIcon> EquipIcon;
    Ref<EquipPerformance> Performance;
    FIELDS_OF(DialogBase, FinishLabel, EquipName, AbilityText, EquipIcon, Performance)

    using DialogBase::Setting;
    /// A new piece fits only friends of its level.
    void Setting(std::int64_t id, EquipFunction::MODE mode, std::int32_t wearerLevel);

protected:
    void DoneStart() override;
};

/// The player can't hold more equipment: he buys room, or sells some.
class EquipLimitConfirmationDialog : public DialogBase {
public:
    static constexpr const char* TAG = "EquipLimitConfirmationDialog";

    Ref<ButtonExpansion> shopButton;
    FIELDS_OF(DialogBase, shopButton)
    OPERATIONS(OpenShop, OpenEquipList)

    void SetUpScene() override;
    void OpenShop();
    void OpenEquipList();
};
