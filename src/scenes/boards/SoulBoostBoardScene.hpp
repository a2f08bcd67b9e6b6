#pragma once

#include "scenes/boards/SoulBoostBoard.hpp"
#include "scenes/boards/SoulBoostHeader.hpp"
#include "scenes/boards/SoulBoostInfoWindow.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/touch/PinchControll.hpp"

/// Where the player releases the panels of a character's boards.
class SoulBoostBoardScene : public SceneBase, public ComesAgain {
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

    /// From the character's page, or a screen that belongs to it: the player returns there. With `isItemCost` he may
    /// leave for battles that bring what is missing.
    static void Open(std::int32_t characterId, bool isItemCost);
    using SceneBase::Setting;
    void Setting(std::int32_t characterId);
    void Setting(std::int32_t characterId, bool isItemCost, bool newIsFromPage);
    /// Of whom the player has seen last.
    void Setting(const NvChangeSceneData& data) override { Setting(data.character_id); }
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    void SceneUpdate() override;
    Callback Again() const override;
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

    bool isFromPage = false; // then the player goes back there
};
