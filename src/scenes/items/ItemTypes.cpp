#include "scenes/items/ItemTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/items/CharacterLvupItemListNode.hpp"
#include "scenes/items/IconGenerator.hpp"
#include "scenes/items/ItemDetailDialog.hpp"

void AddItemTypes(TypeTable& types) {
    types.Add<CharacterLvupItemListNode>("CharacterLvupItemListNode");
    types.Add<IconGenerator>("IconGenerator");
    types.Add<ItemDetailDialog>("ItemDetailDialog");
    types.Add<ItemIcon>("ItemIcon");
}
