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
    types.Add<ExchangeShop>("ExchangeShop");
    types.Add<ExchangeShopListAll>("ExchangeShopListAll");
    types.Add<ExchangeShopSelect>("ExchangeShopSelect");
    types.Add<ExchangeShopSelectListItem>("ExchangeShopSelectListItem");
    types.Add<Shop>("Shop");
    types.Add<ShopItemIconNode>("ShopItemIconNode");
    types.Add<ShopItemInfo>("ShopItemInfo");
    types.Add<ShopItemInfoDialog>("ShopItemInfoDialog");
    types.Add<ShopItemNode>("ShopItemNode");
    types.Add<ShopProductConfirmationDialog>("ShopProductConfirmationDialog");
    types.Add<ShopPurchaseConfirmationDialog>("ShopPurchaseConfirmationDialog");
    types.Add<ShopSuccessDialog>("ShopSuccessDialog");
    types.Add<VipRewardCheckDialog>("VipRewardCheckDialog");
    types.Add<VipRewardReceive>("VipRewardReceive");
    types.Add<WareView>("WareView");
}
