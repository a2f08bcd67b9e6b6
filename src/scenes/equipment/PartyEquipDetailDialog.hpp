#pragma once

#include "scenes/equipment/NvCharacterEquipNode.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// What the members of another player's party wear.
class PartyEquipDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "PartyEquipDetailDialog";

    std::array<Ref<NvCharacterEquipNode>, 6> NodeArray;
    FIELDS_OF(DialogBase, NodeArray)

    using DialogBase::Setting;
    void Setting(const std::vector<Zephyk::Api::BattleCharacterInfo>& party);
};
