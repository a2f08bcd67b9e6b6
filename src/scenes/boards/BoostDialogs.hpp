#pragma once

#include "engine/core/Rows.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// A character before and after some panels are released. By itself it tells what the next class will bring.
class SoulBoostPanelInfoDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "SoulBoostPanelInfoDetailDialog";
    using UnitInfo = NvBoostTempData::UnitInfo;

    Ref<ChangeRow> UpStatus;
    FIELDS_OF(DialogBase, UpStatus)

    using DialogBase::Setting;
    void Setting(const UnitInfo& before, const UnitInfo& after);

private:
    Rows<ChangeRow> rows;
};

/// Asks before panels are released, and tells what it costs.
class BoostConfirmationDialog : public SoulBoostPanelInfoDetailDialog {
public:
    static constexpr const char* TAG = "BoostConfirmationDialog";

    Ref<GeneralSmallSoulIcon> Cost;
    FIELDS_OF(SoulBoostPanelInfoDetailDialog, Cost)
    OPERATIONS(OnBoost)

    using SoulBoostPanelInfoDetailDialog::Setting;
    /// Of the panels that are selected.
    void Setting();
    void OnBoost();

private:
    Rows<GeneralSmallSoulIcon> costs;
};

/// Celebrates what they have brought.
class BoostDoneDialog : public SoulBoostPanelInfoDetailDialog {
public:
    static constexpr const char* TAG = "BoostDoneDialog";

    Ref<Image> Kite; // of a new class
    FIELDS_OF(SoulBoostPanelInfoDetailDialog, Kite)

    using SoulBoostPanelInfoDetailDialog::Setting;
    void Setting(const UnitInfo& before, const UnitInfo& after, Color kiteColor);

protected:
    void DoneStart() override;
};
