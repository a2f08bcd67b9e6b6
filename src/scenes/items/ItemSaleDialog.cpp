#include "scenes/items/ItemSaleDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

void ItemSaleDialog::Setup(std::int32_t type, std::int32_t id, std::int32_t newPrice,
                           CallbackOf<std::int32_t> newTooMany) {
    itemType = type;
    itemId = id;
    price = newPrice;
    tooMany = std::move(newTooMany);
    mainIcon->Setup(type, id, false, false);
    nameText->SetText(ItemParameter::GetItemName(type, id));
    detailText->SetText(ItemParameter::GetItemInfo(type, id));
    Reset();
}

void ItemSaleDialog::Reset() {
    sellNum = 0;
    haveNum = std::int32_t(ItemParameter::GetItemNum(itemType, itemId));
    haveNumText->SetText(Utility::NumberText(haveNum));
    ShowSale();
}

void ItemSaleDialog::Count(std::int32_t number) {
    if (number < 0 || number > haveNum || isSelling)
        return;
    sellNum = number;
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_tab);
    ShowSale();
}

void ItemSaleDialog::ShowSale() {
    sellNumText->SetText(Utility::NumberText(sellNum));
    priceText->SetText(Utility::NumberText(std::int64_t(price) * sellNum));
    havePriceText->SetText(Utility::NumberText(ItemParameter::GetItemNum(ItemCategory::ZENY, -1)));
    sellNum > 0 ? sellButton->Active() : sellButton->Disable(true);
}

void ItemSaleDialog::OnClickSell() {
    if (isSelling || sellNum < 1 || !MayBeClosed())
        return;
    const std::int64_t zeny = ItemParameter::GetItemNum(ItemCategory::ZENY, -1) + std::int64_t(price) * sellNum;
    if (zeny <= ItemParameter::GetItemCountLimit(ItemCategory::ZENY, -1)) {
        StartCoroutine(SellProc());
    } else {
        tooMany(sellNum);
        SceneCloseAction();
    }
}

Routine ItemSaleDialog::SellProc() {
    isSelling = true;
    const Finally ended([this] { isSelling = false; });
    co_yield SellItemProc(itemType, itemId, sellNum);
    Reset();
}

Routine ItemSaleDialog::SellItemProc(std::int32_t type, std::int32_t id, std::int32_t count) {
    const InputHold hold;
    co_yield ClientRequest::SellItem(
        {.itemType = std::uint8_t(type), .itemId = id, .itemNum = count, .nonce = NewNonce()});
    co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
    GeneralRoot::Instance()->GetMissionManager()->ShowCompleteNotice(true);
}
