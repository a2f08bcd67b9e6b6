#include "scenes/items/ItemTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "scenes/items/CharacterLvupItemListNode.hpp"
#include "scenes/items/ItemBox.hpp"
#include "scenes/items/ItemBoxCategoryList.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/items/ItemSaleDialog.hpp"
#include "shell/icons/IconGenerator.hpp"
#include "shell/icons/ItemDetailDialog.hpp"

void AddItemTypes(TypeTable& types) {
    types.Add<ChangeRow, CharacterLvupItemListNode, IconGenerator, ItemBox, ItemBoxCategoryList,
              ItemBoxCategoryListItem, ItemBoxListItem, ItemCostDialog, ItemCostDialogItemNode, ItemCostDialogModeNode,
              ItemDetailDialog, GeneralSmallSoulIcon, ItemIcon, ItemSaleDialog>();
}
