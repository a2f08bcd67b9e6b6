#include "scenes/menu/ShopBalanceInquiryDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/util/Utility.hpp"

Routine ShopBalanceInquiryDialog::Load() {
    if (!IsDirectOpen())
        co_yield ClientRequest::GetBalance();
    const Mirror::OwnItemInfo& owned = Player().item;
    CompensationNum->SetText(Utility::NumberText(owned.GetStoneStatus().paidStone));
    FreeNum->SetText(Utility::NumberText(owned.GetStoneStatus().freeStone));
    TotalNum->SetText(Utility::NumberText(owned.Stones()));
}
