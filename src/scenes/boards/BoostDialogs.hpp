#pragma once

#include "engine/core/Rows.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// What the character gains by panels that were released.
class BoostDoneDialog : public DialogBase {
public:
    static constexpr const char* TAG = "BoostDoneDialog";
    using UnitInfo = NvBoostTempData::UnitInfo;

    Ref<ChangeRow> UpStatus;
    FIELDS_OF(DialogBase, UpStatus)

    using DialogBase::Setting;
    void Setting(const UnitInfo& before, const UnitInfo& after);

private:
    Rows<ChangeRow> rows;
};

/// Asks before, and tells what it costs.
class BoostConfirmationDialog : public BoostDoneDialog {
public:
    static constexpr const char* TAG = "BoostConfirmationDialog";

    Ref<GeneralSmallSoulIcon> Cost;
    FIELDS_OF(BoostDoneDialog, Cost)
    OPERATIONS(OnBoost)

    using BoostDoneDialog::Setting;
    /// Of the panels that are selected.
    void Setting();
    void OnBoost() { isYes = true; }
    bool IsYes() const override { return isYes; }

private:
    Rows<GeneralSmallSoulIcon> costs;
    bool isYes = false;
};
