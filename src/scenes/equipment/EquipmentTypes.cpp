#include "scenes/equipment/EquipmentTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/equipment/EquipChange.hpp"
#include "scenes/equipment/EquipChangeConfirmDialog.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "scenes/equipment/EquipDetailDialog.hpp"
#include "scenes/equipment/EquipIcons.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/equipment/EquipSaleDialogs.hpp"
#include "scenes/equipment/EquipWorkDialogs.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "scenes/equipment/PartyEquipDetailDialog.hpp"

void AddEquipmentTypes(TypeTable& types) {
    types.Add<EquipChange, EquipChangeConfirmDialog, EquipChangePartyNode, EquipChangeSelect, EquipConfirmationDialog,
              EquipCreate, EquipDetailDialog, EquipDisassemblyConfirmation, EquipLimitConfirmationDialog,
              EquipListAndSale, EquipListNode, EquipPowerup, EquipPowerupDoneDialog, EquipSelectConfirmationPopup,
              NvCharacterEquipNode, NvEquipChangeParty, NvEquipList, NvEquipListIcon, PartyEquipDetailDialog>();
}
