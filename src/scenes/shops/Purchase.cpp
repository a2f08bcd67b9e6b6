#include "scenes/shops/Purchase.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

using namespace Zephyk::Api;

namespace {

/// Asked again, the server would say the same.
bool IsGone(std::int16_t status) {
    return status >= StatusCode::ERROR_MEDAL_SHOP_ITEM_CLOSED &&
           status <= StatusCode::ERROR_CANNOT_PURCHASE_PACKAGE_PRODUCT;
}

/// A reply that was lost costs nothing: when the player tries again, the server gets the same request, and answers as
/// it did the first time.
Routine SendProc(Ware ware, std::int32_t count, CallbackOf<Purchase::End> answer) {
    const auto bought = Free([answer](const auto&) { answer(Purchase::End::Bought); });
    const auto refused = Free([answer](const auto& reply) {
        if (IsGone(reply.resultStatus))
            answer(Purchase::End::Gone);
        return TellPlayerIf(!IsGone(reply.resultStatus));
    });
    if (ware.shop == Ware::Shop::Packages)
        co_yield ClientRequest::PurchasePackageProduct(
            {.shopPackageId = ware.id, .purchaseCount = count, .nonce = NewNonce()}, bought, refused);
    else
        co_yield ClientRequest::TradeItem({.tradingItemId = ware.id, .tradingCount = count, .nonce = NewNonce()},
                                          bought, refused);
}

}

Routine Purchase::Proc(Ware ware, CallbackOf<End, std::int32_t> ended) {
    AnswerOf<std::int32_t> count;
    const Question howMany = Question::In<ShopProductConfirmationDialog>(
        [ware, choose = count.Hand()](ShopProductConfirmationDialog& dialog) { dialog.Setting(ware, choose); });
    co_yield howMany;
    if (!howMany.IsYes())
        co_return;
    const Question sure = Question::In<ShopPurchaseConfirmationDialog>(
        [=](ShopPurchaseConfirmationDialog& dialog) { dialog.Setting(ware, *count); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;

    const InputHold hold;
    AnswerOf<End> end;
    co_yield SendProc(ware, *count, end.Hand());
    if (!end)
        co_return;
    if (*end == End::Gone) {
        co_yield Question::Warning(Localized("CLH_0400"));
    } else {
        constexpr std::int32_t BAG = 1, GENERAL = master::ItemCategory::GENERAL;
        ItemParameter::UpdateItem(GENERAL, BAG, ItemParameter::GetItemNum(GENERAL, BAG) + ware.BagRoom() * *count);
        co_yield Question::In<ShopSuccessDialog>([=](ShopSuccessDialog& dialog) { dialog.Setting(ware, *count); });
        co_yield ClientRequest::GetNotificationStatus(); // of the presents
        co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
        GeneralRoot::Instance()->GetMissionManager()->ShowCompleteNotice(true);
    }
    ended(*end, *count);
}
