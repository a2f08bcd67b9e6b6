#include "scenes/equipment/EquipListAndSale.hpp"

#include "data/ItemGains.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/text/AddPart.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/equipment/EquipSaleDialogs.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

using master::ItemCategory;

bool MayBeTakenApart(std::int64_t id) {
    return EquipFunction::GetEquipData(EquipFunction::GetEquipItem(id).equipId)->decompositionable_flg != 0;
}

/// What the player has put work into, by name. The first few say enough.
std::string Improved(const std::vector<std::int64_t>& pieces) {
    constexpr std::size_t NAMED = 3;
    std::vector<std::int32_t> kinds;
    for (const std::int64_t id : pieces)
        if (const EquipFunction::EquipItem& piece = EquipFunction::GetEquipItem(id);
            piece.ability.size() > 1 && std::ranges::count(kinds, piece.equipId) == 0)
            kinds.push_back(piece.equipId);
    std::string names;
    for (std::size_t i = 0; i < std::min(kinds.size(), NAMED); i++)
        AddPart(names, " · ", ItemParameter::GetItemName(ItemCategory::EQUIPMENT, kinds[i]));
    return kinds.size() > NAMED ? names + " …" : names;
}

ItemInsAdd LeftBy(const Zephyk::Api::SellEquipmentResponse&) {
    return {};
}

ItemInsAdd LeftBy(const Zephyk::Api::DisassembleEquipmentResponse& reply) {
    ItemInsAdd left;
    for (const Zephyk::Api::RewardResult& material : reply.items)
        left.Update(material, false);
    return left;
}

}

Routine EquipListAndSale::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    NvTmpData::Instance()->equipData.InitViewEquipUniIdTmpList();
    List->Click = Bound(this, [this](std::int64_t id) { Act(SelectProc(id)); });
    List->MarksOf = [this](std::int64_t id) {
        const bool isKept = EquipFunction::GetEquipItem(id).favorite || (!isSale && !MayBeTakenApart(id));
        return (std::ranges::count(chosen, id) ? GeneralEquipIcon::CHECK : 0) |
               (isKept ? GeneralEquipIcon::DISABLE : 0);
    };
    List->Setting(NvEquipList::ListType::Sale);
    ShowMode();
    co_yield EquipFunction::SaveViewIconList();
}

/// He may have come to make room, and goes on there.
void EquipListAndSale::BackScene() {
    WayBack::GoBack();
}

void EquipListAndSale::ShowMode() {
    sceneNameLocalizeId = isSale ? "EQM_3000" : "EQM_3400";
    GeneralRoot::Instance()->GetUISceneTitle()->SetLocalizeId(sceneNameLocalizeId, SceneTag());
    SelectLabel->UpdateLocalize(isSale ? "EQM_3001" : "EQM_3401");
    ModeButtonLabel->UpdateLocalize(isSale ? "CMN_0167" : "CMN_0169");
    ButtonLabel->UpdateLocalize(isSale ? "CMN_0166" : "CMN_0168");
    ZenyField->SetActive(isSale);
    OnClear();
}

void EquipListAndSale::OnMode() {
    isSale = !isSale;
    NvTmpData::Instance()->equipData.SelectUniqeId = EquipTempData::NONE;
    ShowMode();
}

void EquipListAndSale::OnClear() {
    chosen.clear();
    ShowChoice();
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
    List->SetupIcon();
}

Routine EquipListAndSale::SelectProc(std::int64_t id) {
    if (!isSale && !MayBeTakenApart(id)) {
        co_yield Question::Notice(Localized("EQM_3350"));
        co_return;
    }
    if (EquipFunction::GetEquipItem(id).favorite) {
        co_yield Question::Warning(Localized(isSale ? "EQM_3300" : "EQM_3600"));
        co_return;
    }
    if (std::erase(chosen, id) == 0 && chosen.size() < SELEC_MAX) {
        if (EquipFunction::CheckCharacterEquip(id)) {
            const Question sure = Question::In<EquipSelectConfirmationPopup>(
                [id](EquipSelectConfirmationPopup& popup) { popup.Setting(id); });
            co_yield sure;
            if (!sure.IsYes())
                co_return;
        }
        chosen.push_back(id);
    }
    ShowChoice();
}

/// Twice when the player can't hold all that the pieces bring.
Routine EquipListAndSale::ConfirmSale(CallbackOf<bool> answer) const {
    const std::int64_t price = Price(), owned = Player().item.Zeny();
    const std::int64_t limit = ItemParameter::GetItemCountLimit(ItemCategory::ZENY, -1);
    const bool isTooMuch = owned + price > limit;
    const auto ask = [=](const std::string& text, bool isWarning) {
        return Question::In<ItemConfirmationDialog>([=](ItemConfirmationDialog& dialog) {
            dialog.Setup(Localized("EQM_3000"), text, {Localized("ITL_0101"), Utility::NumberText(owned)},
                         {Localized("ITL_0102"), Utility::NumberText(std::min(owned + price, limit))}, isWarning);
        });
    };
    std::string text = Localized("EQM_3100", {Utility::NumberText(price)});
    if (const std::string improved = Improved(chosen); !improved.empty())
        text += "\n" + Localized("EQM_3101", {improved});
    const Question sure = ask(text, false);
    co_yield sure;
    if (!sure.IsYes() || !isTooMuch)
        co_return answer(sure.IsYes());
    const Question evenSo = ask(Localized("EQM_3200"), true);
    co_yield evenSo;
    answer(evenSo.IsYes());
}

Routine EquipListAndSale::ConfirmDisassembly(CallbackOf<bool> answer) const {
    const Question sure = Question::In<EquipDisassemblyConfirmation>(
        [remains = EquipFunction::GetRemains(chosen)](EquipDisassemblyConfirmation& dialog) {
            dialog.Setting(remains);
        });
    co_yield sure;
    answer(sure.IsYes());
}

Routine EquipListAndSale::RequestProc() {
    const std::vector<std::int64_t> pieces = chosen;
    if (pieces.empty())
        co_return;
    AnswerOf<bool> sure;
    co_yield isSale ? ConfirmSale(sure.Hand()) : ConfirmDisassembly(sure.Hand());
    if (!sure || !*sure)
        co_return;
    const InputHold hold;
    AnswerOf<ItemInsAdd> left;
    const CallbackOf<ItemInsAdd> gone = left.Hand();
    const auto remove = Free([pieces, gone](const auto& reply) {
        EquipFunction::Remove(pieces);
        gone(LeftBy(reply));
    });
    if (isSale)
        co_yield ClientRequest::SellEquipment({.equipmentInsIds = pieces, .nonce = NewNonce()}, remove);
    else
        co_yield ClientRequest::DisassembleEquipment({.equipmentInsIds = pieces, .nonce = NewNonce()}, remove);
    if (!left)
        co_return; // the choice stays
    chosen.clear();
    List->SetupList(false);
    ShowChoice();
    if (!left->sendItemList.empty()) {
        co_yield Question::Notice(Localized("STR_0700"));
        co_yield ClientRequest::GetNotificationStatus(); // of the presents
    }
    co_yield TellMissions();
}
