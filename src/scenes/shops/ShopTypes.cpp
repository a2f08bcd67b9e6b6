#include "scenes/shops/ShopTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/Shop.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "scenes/shops/ShopItemNode.hpp"
#include "scenes/shops/VipRewardReceive.hpp"

void AddShopTypes(TypeTable& types) {
    types.Add<ExchangeShop, ExchangeShopListAll, ExchangeShopSelect, ExchangeShopSelectListItem, Shop, ShopItemIconNode,
              ShopItemInfo, ShopItemInfoDialog, ShopItemNode, ShopProductConfirmationDialog,
              ShopPurchaseConfirmationDialog, ShopSuccessDialog, VipRewardCheckDialog, VipRewardReceive, WareView>();
}
