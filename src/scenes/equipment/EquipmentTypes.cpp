#include "scenes/equipment/EquipmentTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/equipment/EquipDetailDialog.hpp"
#include "scenes/equipment/EquipIcons.hpp"

void AddEquipmentTypes(TypeTable& types) {
    types.Add<EquipDetailDialog>("EquipDetailDialog");
    types.Add<EquipListNode>("EquipListNode");
}
