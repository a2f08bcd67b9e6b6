#include "scenes/menu/ShopHistoryDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"

using Zephyk::Api::PurchaseLog;

Routine ShopHistoryDialog::Load() {
    AnswerOf<Zephyk::Api::GetPurchaseHistoryResponse> reply;
    co_yield ClientRequest::GetPurchaseHistory({.page = 1}, reply.Hand());
    const std::vector<PurchaseLog> purchases =
        reply ? reply->purchaseHistory.purchaseLogList : std::vector<PurchaseLog>();
    notExistObject->SetActive(purchases.empty());
    list->Show<ShopHistoryItem>(purchases,
                                [](ShopHistoryItem& row, const PurchaseLog& purchase) { row.Show(purchase); });
}

void ShopHistoryItem::Show(const PurchaseLog& purchase) {
    constexpr std::int32_t STONES = 0; // all other products have names of their own
    const bool isStones = purchase.shopItemCategory == STONES;
    nameText->SetText(isStones ? ItemParameter::GetItemName(master::ItemCategory::STONE, 0)
                               : NumberedText("SIN_{0:D4}", purchase.shopItemId));
    countText->SetText(isStones ? Localized("CMN_0543", {purchase.productNum}) : "");
    dateText->SetText(TimeFunction::GetString(purchase.purchaseDate));
}
