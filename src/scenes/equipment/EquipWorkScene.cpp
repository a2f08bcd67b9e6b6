#include "scenes/equipment/EquipWorkScene.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/equipment/EquipWorkDialogs.hpp"
#include "scenes/equipment/EquipmentRoom.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

namespace {

using master::ItemCategory;

EquipTempData& Temp() {
    return NvTmpData::Instance()->equipData;
}

/// Of the friend for whom something is made, else of the one who has come farthest.
std::int32_t WearerLevel(const NvChangeSceneData& record) {
    const Mirror::UserUnit& units = Player().unit;
    if (const auto wearer = units.GetUnit(record.character_id))
        return wearer->level;
    std::int32_t highest = 0;
    for (const auto& unit : units.unitInfo)
        highest = std::max(highest, unit.level);
    return highest;
}

}

void EquipWorkScene::Setting(const NvChangeSceneData& data, std::int64_t piece) {
    if (Mode() == MODE::Create)
        Temp().SelectId = std::int32_t(piece);
    else if (Player().item.GetEquip(piece)) // he may have sold it since
        Temp().SelectUniqeId = piece;
    Setting(data);
}

Routine EquipWorkScene::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    Temp().InitViewEquipUniIdTmpList();
    if (IsForFriend())
        Temp().ChoosePart(Temp().SelectPartIndex); // where a friend wears nothing yet, or something that can be better
    List->Click = Bound(this, [this](std::int64_t) { ShowChosen(); });
    List->DetailClosed = Bound(this, [this] { ShowChosen(); });
    if (Mode() == MODE::Powerup)
        List->MarksOf = [](std::int64_t id) {
            const EquipItem& item = EquipFunction::GetEquipItem(id);
            const bool isFinished =
                EquipFunction::GetCostData(item.equipId, item.ability.size(), MODE::Powerup).empty();
            return isFinished ? GeneralEquipIcon::DISABLE : 0;
        };
    List->Setting(Mode() == MODE::Create ? NvEquipList::ListType::Create : NvEquipList::ListType::Powerup);
    ShowChosen();
    if (Mode() == MODE::Powerup) // where he sees what he owns
        co_yield EquipFunction::SaveViewIconList();
}

std::vector<ItemParamData> EquipWorkScene::Costs() const {
    const EquipItem item = Item();
    return item.equipId < 0 ? std::vector<ItemParamData>()
                            : EquipFunction::GetCostData(item.equipId, item.ability.size(), Mode());
}

void EquipWorkScene::ShowChosen() {
    const EquipItem item = Item();
    const std::vector<ItemParamData> cost = Costs();
    const bool isChosen = item.equipId >= 0;
    Empty->GetGameObject().SetActive(!isChosen);
    Chosen->alpha = isChosen ? 1 : 0;
    Chosen->blocksRaycasts = isChosen;
    EquipFunction::IsCheckCost(cost) ? PowerupButton->Active() : PowerupButton->Disable();
    if (!isChosen)
        return;
    EquipIcon->Setting(item.equipId);
    const bool isWorn = item.id >= 0 && EquipFunction::CheckCharacterEquip(item.id);
    EquipIcon->SetSubIcon(
        {.flg = (item.favorite ? GeneralEquipIcon::FAVORITE : 0) | (isWorn ? GeneralEquipIcon::EQUIPED : 0),
         .powerup = int(item.ability.size()) - 1});
    EquipName->SetText(ItemParameter::GetItemName(ItemCategory::EQUIPMENT, item.equipId));
    MaxLabel->GetGameObject().SetActive(cost.empty());
    ItemButton->GetGameObject().SetActive(!cost.empty() && MayLeaveForItems());
    Performance->Setup(item, cost.empty() ? MODE::Change : Mode());
    costs.Show(Cost, cost, [](GeneralSmallSoulIcon& icon, const ItemParamData& price) { icon.Setting(price); });
}

Callback EquipWorkScene::Again() const {
    const std::int64_t piece = Mode() == MODE::Create ? Temp().SelectId : Temp().SelectUniqeId;
    return FillScene<EquipWorkScene>([data = back, piece](EquipWorkScene& scene) { scene.Setting(data, piece); },
                                     &ActiveScene);
}

void EquipWorkScene::OnItem() {
    std::vector<ItemParamData> materials = Costs();
    std::erase_if(materials, [](const ItemParamData& price) { return price.itemType == ItemCategory::ZENY; });
    AskForItems(materials, Mode() == MODE::Create ? "EQM_0100" : "EQM_1100");
}

void EquipWorkScene::OnOther() {
    const Claim inPlace = WayBack::Instance()->Return();
    TapTo(OtherTag(), Free([data = back] { ActiveScene()->Setting(data); }));
}

Routine EquipWorkScene::PowerupProc() {
    const EquipItem item = Item();
    const std::vector<ItemParamData> cost = Costs();
    const MODE mode = Mode();
    if (!EquipFunction::IsCheckCost(cost))
        co_return;
    const Question sure = Question::In<EquipConfirmationDialog>(
        [item, mode, cost](EquipConfirmationDialog& dialog) { dialog.Setting(item, mode, cost); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    if (item.favorite) {
        const Question evenThis = Question::YesNo(Localized("EQM_1500"));
        co_yield evenThis;
        if (!evenThis.IsYes())
            co_return;
    }
    if (Player().item.Zeny() < cost.at(0).count) {
        co_yield Question::Warning(Localized(mode == MODE::Create ? "EQM_0400" : "EQM_1400"));
        co_return;
    }
    const auto isFull = [mode] { return mode == MODE::Create && EquipmentRoom::IsFull(); };
    AnswerOf<std::int64_t> piece;
    if (!isFull()) {
        const InputHold hold;
        co_yield RequestProc(item, piece.Hand());
    }
    if (!piece && isFull())
        co_yield Question::In<EquipLimitConfirmationDialog>([](EquipLimitConfirmationDialog&) {});
    if (!piece)
        co_return;
    List->SetupList(false);
    ShowChosen();
    co_yield TellMissions();
    co_yield Question::In<EquipPowerupDoneDialog>(
        [id = *piece, mode, level = WearerLevel(back)](EquipPowerupDoneDialog& dialog) {
            dialog.Setting(id, mode, level);
        });
}

EquipWorkScene::EquipItem EquipCreate::Item() const {
    EquipItem item;
    item.equipId = Temp().SelectId;
    return item;
}

const char* EquipCreate::OtherTag() const {
    return EquipPowerup::TAG;
}

/// A piece for which there is no room is lost. Then the player owns more than this client knows.
Routine EquipCreate::RequestProc(EquipItem item, CallbackOf<std::int64_t> done) {
    using Reply = Zephyk::Api::CreateEquipmentResponse;
    Answer lost;
    co_yield ClientRequest::CreateEquipment(
        {.equipmentId = item.equipId, .enhancementStoneId = -1, .nonce = NewNonce()},
        Free([done](const Reply& reply) { done(reply.equipmentInfo.equipmentInsId); }),
        Free([lose = lost.Hand()](const Reply& reply) {
            const bool isLost = reply.resultStatus == Zephyk::Api::StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_DROP;
            if (isLost)
                lose();
            return TellPlayerIf(!isLost);
        }));
    if (!lost.HasCome())
        co_return;
    co_yield ClientRequest::GetUserEquipment();
    co_yield ClientRequest::GetUserItemAndPoint();
    co_yield ClientRequest::GetUserGenericMaterial();
}

EquipWorkScene::EquipItem EquipPowerup::Item() const {
    return EquipFunction::GetEquipItem(Temp().SelectUniqeId);
}

const char* EquipPowerup::OtherTag() const {
    return EquipCreate::TAG;
}

Routine EquipPowerup::RequestProc(EquipItem item, CallbackOf<std::int64_t> done) {
    co_yield ClientRequest::UnlockEquipment(
        {.equipmentInsId = item.id, .enhancementStoneId = -1, .nonce = NewNonce()},
        Free([id = item.id, done](const Zephyk::Api::UnlockEquipmentResponse& reply) {
            Player().item.UpdateEquip(id, {reply.abilityId,
                                           {reply.effect1Param, reply.effect2Param, reply.effect3Param,
                                            reply.effect4Param, reply.effect5Param}});
            done(id);
        }));
}
