#include "scenes/boards/SoulBoostBoardScene.hpp"

#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Raycast.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

NvBoostTempData& Temp() {
    return *NvBoostTempData::Instance();
}

}

void SoulBoostBoardScene::Open(std::int32_t characterId, bool isItemCost) {
    TapTo<SoulBoostBoardScene>([=](SoulBoostBoardScene& board) { board.Setting(characterId, isItemCost, true); });
}

void SoulBoostBoardScene::Setting(std::int32_t characterId) {
    Temp().Init(characterId);
}

void SoulBoostBoardScene::Setting(std::int32_t characterId, bool isItemCost, bool newIsFromPage) {
    Setting(characterId);
    InfoWindow->CostButton->GetGameObject().SetActive(isItemCost);
    isFromPage = newIsFromPage;
    if (isFromPage)
        backSceneTag.clear();
}

Callback SoulBoostBoardScene::Again() const {
    const bool isItemCost = InfoWindow->CostButton->GetGameObject().Active();
    return FillScene<SoulBoostBoardScene>(
        [=, id = Temp().CharacterId(), isFromPage = isFromPage](SoulBoostBoardScene& board) {
            board.Setting(id, isItemCost, isFromPage);
        },
        &ActiveScene);
}

void SoulBoostBoardScene::SetUpScene() {
    SceneBase::SetUpScene();
    if (const auto& owned = Player().unit.unitInfo; !owned.empty())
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
    Header->Setup(*BoostBoard);
    InfoWindow->Disable();
    BoostButton->Disable();
    FiledPinch->Default();
    ShowCore();
}

/// It lies in the middle.
void SoulBoostBoardScene::ShowCore() {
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
    CharacterIcon->Click(Free([id, isFromPage = isFromPage] {
        if (isFromPage)
            WayBack::TapBackTo(CharacterDetailed::TAG);
        else
            CharacterDetailed::Open(id);
    }));
}

void SoulBoostBoardScene::ShowPanel(std::int32_t boostId, bool isCost) {
    InfoWindow->Setting(boostId, isCost);
    Temp().SelectPanelIdList.empty() ? BoostButton->Disable() : BoostButton->Active();
}

/// Two fingers move the board only while nothing lies over it.
void SoulBoostBoardScene::SceneUpdate() {
    SceneBase::SceneUpdate();
    const bool isOnTop = !PiledScene() && !GeneralRoot::Instance()->UIFooter()->IsOpenSubView();
    if (FiledPinch->Enabled() != isOnTop)
        FiledPinch->SetActive(isOnTop);
}

void SoulBoostBoardScene::Dispose() {
    FiledPinch->SetActive(false);
    NvTmpData::Instance()->boostData = {};
    SceneBase::Dispose();
}

void SoulBoostBoardScene::DoneStart() {
    SceneBase::DoneStart();
    if (isFromPage)
        SetBack(Free(&WayBack::GoBack));
}

void SoulBoostBoardScene::OnCostItemDialog() {
    ItemCostDialog::Open(InfoWindow->Materials(), "BST_0010", {.character_id = Temp().CharacterId()});
}

void SoulBoostBoardScene::OnSoulBoost() {
    Act(SoulBoost());
}

Routine SoulBoostBoardScene::SoulBoost() {
    const Question sure =
        Question::In<BoostConfirmationDialog>([](BoostConfirmationDialog& dialog) { dialog.Setting(); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    const InputHold hold;
    const std::vector<std::int32_t> panels = Temp().SelectPanelIdList;
    if (panels.empty())
        co_return; // another finger has deselected them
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
        [before, after = Temp().CurrentUnit(), color = BoostBoard->ColorOf(Temp().SelectClassId)](
            BoostDoneDialog& dialog) { dialog.Setting(before, after, color); });
    BoostButton->Disable();
    InfoWindow->Disable();
    if (panels.front() == SoulBoostBoard::CORE) {
        ShowBoard();
    } else {
        const SoulBoostPanel& core = BoostBoard->Panel(SoulBoostBoard::CORE);
        const bool wasReady = core.ActiveSelect();
        BoostBoard->ReSetup();
        if (core.ActiveSelect() != wasReady)
            ShowCore();
    }
    Header->Setup(*BoostBoard);
    ShowCharacter();
}
