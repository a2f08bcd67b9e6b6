#pragma once

#include "data/player/Party.hpp"
#include "engine/core/Rows.hpp"
#include "scenes/equipment/EquipEffects.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralEquipIcon.hpp"

/// Asks before a member changes clothes, and tells what that changes.
class EquipChangeConfirmDialog : public DialogBase {
public:
    static constexpr const char* TAG = "EquipChangeConfirmDialog";

    Ref<GeneralEquipIcon> EquipIcon;
    Ref<TextExpansion> EquipName, ChangeLabel;
    Ref<ChangeRow> Parameter;
    Ref<EquipEffects> Effects;
    FIELDS_OF(DialogBase, EquipIcon, EquipName, ChangeLabel, Parameter, Effects)
    OPERATIONS(OnDecide)

    using DialogBase::Setting;
    /// The piece is worn afterwards, or only before.
    void Setting(std::int64_t id, const Mirror::Equips& past, const Mirror::Equips& next);
    void OnDecide();

private:
    Rows<ChangeRow> rows;
};
