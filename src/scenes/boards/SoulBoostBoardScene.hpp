#pragma once

#include "scenes/boards/SoulBoostBoard.hpp"
#include "scenes/boards/SoulBoostHeader.hpp"
#include "scenes/boards/SoulBoostInfoWindow.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/touch/PinchControll.hpp"

/// Where the player releases the panels of a character's boards.
class SoulBoostBoardScene : public SceneBase {
public:
    static constexpr const char* TAG = "SoulBoostBoardScene";

    Ref<SoulBoostHeader> Header;
    Ref<SoulBoostInfoWindow> InfoWindow;
    Ref<ScrollRect> FiledScroll;
    Ref<PinchControll> FiledPinch;
    Ref<SoulBoostBoard> BoostBoard;
    Ref<NvCharacterTapIcon> CharacterIcon;
    Ref<ButtonExpansion> BoostButton;
    FIELDS_OF(SceneBase, Header, InfoWindow, FiledScroll, FiledPinch, BoostBoard, CharacterIcon, BoostButton)
    OPERATIONS(OnSoulBoost, OnCostItemDialog)

    /// From a screen of the character's own, to which the player returns. With `isItemCost` he may leave for battles
    /// that bring what is missing.
    static void Open(std::int32_t characterId, bool isItemCost, Callback back);
    using SceneBase::Setting;
    void Setting(std::int32_t characterId);
    void Setting(const NvChangeSceneData& data) override;
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    void SceneUpdate() override;
    void Dispose() override;
    void OnSoulBoost();
    /// Where the player finds what the panel costs. From there he comes back to this character.
    void OnCostItemDialog();

protected:
    void DoneStart() override;

private:
    void ShowBoard();
    void ShowCore();
    void HoldUnderFingers();
    void ShowCharacter();
    void ShowPanel(std::int32_t boostId, bool isCost);
    Routine SoulBoost();

    bool isFromPage = false;
};
