#include "scenes/boards/SoulBoostBoardScene.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Raycast.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

NvBoostTempData& Temp() {
    return *NvBoostTempData::Instance();
}

std::shared_ptr<const character_spec_master_novir> Spec() {
    return ExpectRow<character_spec_master_novir>(Temp().CharacterId(), "想定外のキャラID:{0}");
}

}

void SoulBoostInfoWindow::Disable() {
    MyCanvas->alpha = 0;
    MyCanvas->blocksRaycasts = false;
}

void SoulBoostInfoWindow::Setting(std::int32_t boostId, bool isCost) {
    const bool isCore = boostId == SoulBoostBoard::CORE, isOpen = Temp().CurrentInfo().IsReleased(boostId);
    const auto params = BoostFunction::GetParamData(Spec()->boost_param_master_id);
    const auto& panel = BoostFunction::GetParamTable(*params, boostId, Temp().SelectClassId);
    MyCanvas->alpha = 1;
    MyCanvas->blocksRaycasts = true;
    PowerupTitle->SetText(BoostFunction::GetParamName(panel.boost_status1_id));
    PowerupNomalText->SetText(isCore ? BoostFunction::GetClassName(Temp().SelectClassId + 1)
                                     : "+" + Utility::NumberText(panel.boost_status1_param));
    OpenText->SetText(isOpen ? Localized(isCore ? "BST_0023" : "BST_0005") : "");
    ErrorMessage->SetText(isCore && !isOpen && !isCost ? MissingFor() : "");
    ActiveGroup->SetActive(!isOpen);
    if (!isOpen)
        ShowCost(boostId);
}

/// Beside it stands what is left for it, once all the others that are selected are paid.
void SoulBoostInfoWindow::ShowCost(std::int32_t boostId) {
    std::vector<std::int32_t> others = Temp().SelectPanelIdList;
    std::erase(others, boostId);
    const auto costOf = [](const std::vector<std::int32_t>& panels) {
        return BoostFunction::GetCost(Spec()->boost_param_master_id, Temp().SelectClassId, panels).Items();
    };
    const std::vector<ItemParamData> own = costOf({boostId}), taken = costOf(others);
    for (std::size_t i = 0; i < CostIconArray.size(); i++) {
        CostIconArray[i]->GetGameObject().SetActive(i < own.size());
        if (i >= own.size())
            continue;
        std::int64_t left = ItemParameter::GetItemNum(own[i].itemType, own[i].itemId);
        for (const ItemParamData& item : taken)
            if (item.itemType == own[i].itemType && item.itemId == own[i].itemId)
                left -= item.count;
        CostIconArray[i]->Setting(own[i], left);
    }
}

/// The first that the core still needs.
std::string SoulBoostInfoWindow::MissingFor() const {
    const auto classes = BoostFunction::GetClassupData(Spec()->boost_class_up_master_id);
    const auto& shown = *BoostFunction::GetClassupTable(Temp().SelectClassId, *classes, true);
    const std::int32_t missing = shown.base_unlock_condition - Temp().CurrentInfo().GetReleaseFlagCount();
    if (missing > 0)
        return Localized("BST_0003", {missing});
    if (!Temp().IsLevelCheck())
        return Localized("BST_0004", {shown.base_unlock_level});
    return Temp().isRankCheck() ? "" : Localized("BST_0024", {shown.base_unlock_rank});
}

void SoulBoostHeader::Setup() {
    ClassName->SetText(BoostFunction::GetClassName(Temp().SelectClassId));
    PanelCount->SetText(Localized("BST_0002") +
                        Format(" {0}/{1}", {Temp().CurrentInfo().GetReleaseFlagCount(),
                                            Mirror::UserUnit::UnitInfo::BoostInfo::PANEL_COUNT}));
    for (const auto& arrow : ArrowButton)
        arrow->GetGameObject().SetActive(Temp().CurrentUnit().boost.size() > 1);
}

void SoulBoostHeader::Turn(int way) {
    const auto classes = std::int32_t(Temp().CurrentUnit().boost.size());
    Temp().SelectClassId = (Temp().SelectClassId - 1 + way + classes) % classes + 1;
    selectBoardEvent();
}

void SoulBoostBoardScene::Setting(std::int32_t characterId) {
    Temp().Init(characterId);
}

/// From a battle that brought materials.
void SoulBoostBoardScene::Setting(const NvChangeSceneData& data) {
    Setting(data.character_id);
}

void SoulBoostBoardScene::SetUpScene() {
    SceneBase::SetUpScene();
    if (const auto& owned = UserDataRoot::Instance()->userData->unit.unitInfo; !owned.empty())
        Setting(owned[0].id); // unless the opener names another one
    BoostBoard->PanelEvent = Bound(this, [this](std::int32_t id, bool isCost) { ShowPanel(id, isCost); });
    Header->selectBoardEvent = Bound(this, [this] { ShowBoard(); });
    FiledPinch->pinchStartEvent.Add(Bound(this, [this] { HoldUnderFingers(); }));
    FiledScroll->onValueChanged.Add(Bound(this, [this](float) { InfoWindow->Disable(); }));
}

void SoulBoostBoardScene::BeforeLoad(Callback loadEvent) {
    FiledPinch->SetActive(true);
    ShowBoard();
    ShowCharacter();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void SoulBoostBoardScene::ShowBoard() {
    BoostBoard->Setup();
    Header->Setup();
    InfoWindow->Disable();
    BoostButton->Disable();
    FiledPinch->Default();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        FiledScroll->SetNormalizedPosition(axis, 0.5f);
}

/// What lies between the fingers stays there while the board grows or shrinks.
void SoulBoostBoardScene::HoldUnderFingers() {
    const std::vector<Touch>& fingers = Application::Current().GetDevice().touches.Now();
    Transform& board = *FiledPinch->target;
    const auto place = PlaceOn(board, (fingers[0].position + fingers[1].position) / 2);
    if (!place)
        return;
    board.pivot += Vector2{place->x / board.Size().x, place->y / board.Size().y};
    board.anchoredPosition += *place * FiledPinch->Zoom();
}

void SoulBoostBoardScene::ShowCharacter() {
    const std::int32_t id = Temp().CharacterId();
    CharacterIcon->Setting(id, true);
    CharacterIcon->ViewLevel(Temp().CurrentUnit().level);
    CharacterIcon->Click(Free([id] { CharacterDetailed::Open(id); }));
}

void SoulBoostBoardScene::ShowPanel(std::int32_t boostId, bool isCost) {
    InfoWindow->Setting(boostId, isCost);
    Temp().SelectPanelIdList.empty() ? BoostButton->Disable() : BoostButton->Active();
}

/// Two fingers move the board only while nothing lies over it.
void SoulBoostBoardScene::SceneUpdate() {
    SceneBase::SceneUpdate();
    const bool isOnTop = !SceneRoot::Instance()->PiledScene();
    if (FiledPinch->Enabled() != isOnTop)
        FiledPinch->SetActive(isOnTop);
}

void SoulBoostBoardScene::Dispose() {
    FiledPinch->SetActive(false);
    NvTmpData::Instance()->Clear();
    SceneBase::Dispose();
}

void SoulBoostBoardScene::OnSoulBoost() {
    if (!isBoosting)
        StartCoroutine(SoulBoost());
}

Routine SoulBoostBoardScene::SoulBoost() {
    isBoosting = true;
    const Finally ended([this] { isBoosting = false; });
    const Question sure =
        Question::In<BoostConfirmationDialog>([](BoostConfirmationDialog& dialog) { dialog.Setting(); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    const InputHold hold;
    const std::vector<std::int32_t> panels = Temp().SelectPanelIdList;
    const NvBoostTempData::UnitInfo before = Temp().CurrentUnit();
    Answer done;
    const auto come = Free([come = done.Hand()](const auto&) { come(); });
    if (panels != std::vector{SoulBoostBoard::CORE})
        co_yield ClientRequest::UnlockBoostPanel({.characterId = Temp().CharacterId(),
                                                  .classId = Temp().SelectClassId,
                                                  .panelIdList = panels,
                                                  .nonce = NewNonce()},
                                                 come);
    else
        co_yield ClientRequest::UnlockBoostBoard(
            {.characterId = Temp().CharacterId(), .boardId = Temp().SelectClassId + 1, .nonce = NewNonce()}, come);
    if (!done.HasCome())
        co_return; // the selection stays
    Temp().Release(panels);
    co_yield Question::In<BoostDoneDialog>(
        [before, after = Temp().CurrentUnit()](BoostDoneDialog& dialog) { dialog.Setting(before, after); });
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_soulboost_boosting);
    BoostButton->Disable();
    InfoWindow->Disable();
    if (panels.front() == SoulBoostBoard::CORE)
        ShowBoard();
    else
        BoostBoard->ReSetup();
    Header->Setup();
    ShowCharacter();
}
