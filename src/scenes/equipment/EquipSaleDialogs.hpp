#pragma once

#include "data/ItemParamData.hpp"
#include "engine/core/Rows.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// Asks before equipment is taken apart, and tells what that leaves.
class EquipDisassemblyConfirmation : public DialogBase {
public:
    static constexpr const char* TAG = "EquipDisassemblyConfirmation";

    Ref<ItemIcon> Item;
    FIELDS_OF(DialogBase, Item)
    OPERATIONS(OnSuccess)

    using DialogBase::Setting;
    void Setting(const std::vector<ItemParamData>& remains);
    void OnSuccess() { Agree(); }

private:
    Rows<ItemIcon> items;
};

class EquipWearer : public Component {
public:
    Ref<TextExpansion> party, chara;
    FIELDS(party, chara)
};

/// Asks before a piece is given away that somebody wears, and tells who that is.
class EquipSelectConfirmationPopup : public DialogBase {
public:
    static constexpr const char* TAG = "EquipSelectConfirmationPopup";

    Ref<EquipWearer> Node;
    FIELDS_OF(DialogBase, Node)
    OPERATIONS(OnSuccess)

    using DialogBase::Setting;
    void Setting(std::int64_t id);
    void OnSuccess() { Agree(); }

private:
    Rows<EquipWearer> wearers;
};
