#pragma once

#include "scenes/boards/SoulBoostBoard.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/touch/PinchControll.hpp"

/// What the panel that was tapped last raises and costs.
class SoulBoostInfoWindow : public Component {
public:
    Ref<CanvasGroup> MyCanvas;
    Ref<TextExpansion> PowerupTitle, PowerupNomalText, OpenText, ErrorMessage;
    Ref<GameObject> ActiveGroup; // the costs, until it is released
    std::array<Ref<GeneralSmallSoulIcon>, 4> CostIconArray;
    FIELDS(MyCanvas, PowerupTitle, PowerupNomalText, OpenText, ErrorMessage, ActiveGroup, CostIconArray)

    void Disable();
    void Setting(std::int32_t boostId, bool isCost);

private:
    void ShowCost(std::int32_t boostId);
    std::string MissingFor() const;
};

/// The classes of the character, and which one's board is shown.
class SoulBoostHeader : public Component {
public:
    Ref<TextExpansion> ClassName, PanelCount;
    std::array<Ref<ButtonExpansion>, 2> ArrowButton;
    FIELDS(ClassName, PanelCount, ArrowButton)
    OPERATIONS(OnLeft, OnRight)

    Callback selectBoardEvent;

    void Setup();
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }

private:
    void Turn(int way);
};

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
    OPERATIONS(OnSoulBoost)

    using SceneBase::Setting;
    void Setting(std::int32_t characterId);
    void Setting(const NvChangeSceneData& data) override;
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    void SceneUpdate() override;
    void Dispose() override;
    void OnSoulBoost();

private:
    void ShowBoard();
    void HoldUnderFingers();
    void ShowCharacter();
    void ShowPanel(std::int32_t boostId, bool isCost);
    Routine SoulBoost();

    bool isBoosting = false;
};
