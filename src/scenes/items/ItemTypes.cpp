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
    types.Add<ChangeRow>("ChangeRow");
    types.Add<CharacterLvupItemListNode>("CharacterLvupItemListNode");
    types.Add<IconGenerator>("IconGenerator");
    types.Add<ItemBox>("ItemBox");
    types.Add<ItemBoxCategoryList>("ItemBoxCategoryList");
    types.Add<ItemBoxCategoryListItem>("ItemBoxCategoryListItem");
    types.Add<ItemBoxListItem>("ItemBoxListItem");
    types.Add<ItemCostDialog>("ItemCostDialog");
    types.Add<ItemCostDialogItemNode>("ItemCostDialogItemNode");
    types.Add<ItemCostDialogModeNode>("ItemCostDialogModeNode");
    types.Add<ItemDetailDialog>("ItemDetailDialog");
    types.Add<GeneralSmallSoulIcon>("GeneralSmallSoulIcon");
    types.Add<ItemIcon>("ItemIcon");
    types.Add<ItemSaleDialog>("ItemSaleDialog");
}
