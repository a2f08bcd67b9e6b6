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
    types.Add<EquipChange>("EquipChange");
    types.Add<EquipChangeConfirmDialog>("EquipChangeConfirmDialog");
    types.Add<EquipChangePartyNode>("EquipChangePartyNode");
    types.Add<EquipChangeSelect>("EquipChangeSelect");
    types.Add<EquipConfirmationDialog>("EquipConfirmationDialog");
    types.Add<EquipCreate>("EquipCreate");
    types.Add<EquipDetailDialog>("EquipDetailDialog");
    types.Add<EquipDisassemblyConfirmation>("EquipDisassemblyConfirmation");
    types.Add<EquipLimitConfirmationDialog>("EquipLimitConfirmationDialog");
    types.Add<EquipListAndSale>("EquipListAndSale");
    types.Add<EquipListNode>("EquipListNode");
    types.Add<EquipPowerup>("EquipPowerup");
    types.Add<EquipPowerupDoneDialog>("EquipPowerupDoneDialog");
    types.Add<EquipSelectConfirmationPopup>("EquipSelectConfirmationPopup");
    types.Add<NvCharacterEquipNode>("NvCharacterEquipNode");
    types.Add<NvEquipChangeParty>("NvEquipChangeParty");
    types.Add<NvEquipList>("NvEquipList");
    types.Add<NvEquipListIcon>("NvEquipListIcon");
    types.Add<PartyEquipDetailDialog>("PartyEquipDetailDialog");
}
