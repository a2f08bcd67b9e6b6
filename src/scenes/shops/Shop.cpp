#include "scenes/shops/Shop.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Restart.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/Purchase.hpp"
#include "scenes/shops/ShopItemNode.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/web/WebViewPopup.hpp"

#include <algorithm>
#include <deque>
#include <set>

using namespace Zephyk::Api;

Routine Shop::Load() {
    co_yield UpdateShopData(true);
    LatestAttentionVersion::ReflectShop();
}

/// Page after page. A list that can't be had in full is empty, and bars nobody from the packages.
Routine Shop::UpdateProducts() {
    constexpr std::int16_t ANDROID = 1, RELEASE = 1;
    constexpr std::int32_t MOST_PAGES = 100; // whatever the server says
    products.clear();
    age = 0;
    for (std::int32_t page = 1, last = 1; page <= std::min(last, MOST_PAGES); page++) {
        AnswerOf<GetShopItemListResponse> reply;
        co_yield ClientRequest::GetShopItemList(
            {.page = page, .platformCode = ANDROID, .romType = RELEASE}, reply.Hand(),
            Free([](const GetShopItemListResponse& refusal) {
                return TellPlayerIf(refusal.resultStatus == StatusCode::ERROR_MAINTENANCE_SHOP); // and lead him home
            }));
        if (!reply) {
            products.clear();
            co_return;
        }
        age = reply->age;
        last = reply->totalPage;
        std::ranges::copy(reply->shopItemList, std::back_inserter(products));
    }
}

Routine Shop::UpdateShopData(bool isPositionReset) {
    const auto packages = std::make_shared<std::vector<PackageProduct>>();
    co_yield ClientRequest::GetPackageProductList(
        Free([packages](const auto& page) { std::ranges::copy(page.packages, std::back_inserter(*packages)); }));
    const std::vector<Ware> wares = Ware::Of(*packages);
    std::deque<Answer> pictures;
    for (const Ware& ware : wares)
        AssetHolderRoot::Instance()->shopHolder->AddAsset(ware.picture, pictures.emplace_back().Hand());
    for (const Answer& picture : pictures)
        co_yield picture;
    NonItemLabel->SetActive(wares.empty());
    itemList->Show<ShopItemNode>(
        wares,
        [this](ShopItemNode& node, const Ware& ware) {
            node.Setting(ware, Bound(this, [this, ware] {
                             Act(Purchase::Proc(ware, Bound(this, [this](Purchase::End, std::int32_t) {
                                                    StartCoroutine(UpdateProc());
                                                })));
                         }));
        },
        isPositionReset);
}

Routine Shop::UpdateProc() {
    const InputHold hold;
    co_yield UpdateShopData(false);
    Restart(*this, fetching, UpdateProducts());
}

/// What the player was looking at is put away: he goes home from here.
void Shop::DoneStart() {
    const std::set<std::string> putAway{"ItemBox", "SoulBoostBoardScene"};
    if (putAway.contains(SceneRoot::Instance()->BeforeSceneTag()))
        WayBack::Instance()->BeginHere();
    SceneBase::DoneStart();
    SetBack(Free(&WayBack::GoBack));
    Restart(*this, fetching, UpdateProducts()); // whatever is asked before, the shop would open later
}

void Shop::Dispose() {
    AssetHolderRoot::Instance()->shopHolder->DisposeAll(true);
    SceneBase::Dispose();
}

void Shop::OnExchangeButtonPressed() {
    TapTo(ExchangeShopSelect::TAG);
}

void Shop::OnCommercialTransactionLawButtonPressed() {
    WebViewPopup::OpenCommercialTransaction();
}

void Shop::OnFundSettlementLawButtonPressed() {
    WebViewPopup::OpenFundSettlement();
}
