#include "scenes/equipment/PartyEquipDetailDialog.hpp"

void PartyEquipDetailDialog::Setting(const std::vector<Zephyk::Api::BattleCharacterInfo>& party) {
    NvCharacterEquipNode::ShowParty(NodeArray, party);
}
