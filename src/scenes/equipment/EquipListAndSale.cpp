#include "scenes/equipment/EquipListAndSale.hpp"

#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

Routine EquipListAndSale::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    NvTmpData::Instance()->equipData.InitViewEquipUniIdTmpList();
    List->Click = Bound(this, [this](std::int64_t id) { SelectEvent(id); });
    List->MarksOf = [this](std::int64_t id) {
        return (std::ranges::count(chosen, id) ? GeneralEquipIcon::CHECK : 0) |
               (EquipFunction::GetEquipItem(id).favorite ? GeneralEquipIcon::DISABLE : 0);
    };
    List->Setting(NvEquipList::ListType::Sale);
    ShowChoice();
    co_yield EquipFunction::SaveViewIconList();
}

void EquipListAndSale::SelectEvent(std::int64_t id) {
    if (EquipFunction::GetEquipItem(id).favorite || EquipFunction::CheckCharacterEquip(id))
        return; // locked, or worn
    if (std::erase(chosen, id) == 0 && chosen.size() < SELEC_MAX)
        chosen.push_back(id);
    ShowChoice();
}

void EquipListAndSale::OnClear() {
    chosen.clear();
    ShowChoice();
    List->SetupIcon();
}

std::int64_t EquipListAndSale::Price() const {
    std::int64_t sum = 0;
    for (const std::int64_t id : chosen)
        sum += EquipFunction::GetEquipData(EquipFunction::GetEquipItem(id).equipId)->exchange_zeny;
    return sum;
}

void EquipListAndSale::ShowChoice() {
    NowNum->SetText(Format("{0}/{1}", {std::int64_t(chosen.size()), std::int64_t(SELEC_MAX)}));
    ExchangeZeny->SetText(Utility::NumberText(Price()));
    for (const Ref<ButtonExpansion>& button : {SaleButton, ResetButton})
        chosen.empty() ? button->Disable() : button->Active();
}

Routine EquipListAndSale::SellProc() {
    if (isSelling)
        co_return;
    isSelling = true;
    const Finally ended([this] { isSelling = false; });
    const Question sure = Question::YesNo(Localized("EQM_3100", {Utility::NumberText(Price())}));
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    const InputHold hold;
    AnswerOf<Zephyk::Api::SellEquipmentResponse> sold;
    co_yield ClientRequest::SellEquipment({.equipmentInsIds = chosen, .nonce = NewNonce()}, sold.Hand());
    if (!sold)
        co_return;
    UserDataRoot::Instance()->userData->item.equipItems.EraseIf(
        [this](const EquipFunction::EquipItem& item) { return std::ranges::count(chosen, item.id) > 0; });
    chosen.clear();
    ShowChoice();
    List->SetupList();
}
