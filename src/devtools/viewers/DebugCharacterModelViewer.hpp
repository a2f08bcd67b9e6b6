#pragma once

#include "devtools/viewers/ScreenCapture.hpp"
#include "scenes/characters/CharacterIconBase.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A row of the list of all characters.
class ModelCharacterCard : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<CharacterIconBase> icon;
    Ref<TextExpansion> nameText;
    FIELDS_OF(IconBase, button, icon, nameText)
};

/// The model of every character there is, in each of its motions and on each stage. A finger turns it.
class DebugCharacterModelViewer : public CharacterModelViewer {
public:
    static constexpr const char* TAG = "DebugCharacterModelViewer";

    Ref<GameObject> scrollViewObject; // holds the list, in front of the model
    Ref<IconScrollList> characterModelSelectList;
    Ref<GameObject> viewerCharacterModel; // what is needed while a model is shown
    Ref<TextExpansion> nameText;
    Ref<Dropdown> motionSelect, stageSelect;
    Ref<ScreenCapture> capture;
    FIELDS_OF(CharacterModelViewer, scrollViewObject, characterModelSelectList, viewerCharacterModel, nameText,
              motionSelect, stageSelect, capture)
    OPERATIONS_OF(CharacterModelViewer, OnClose, OnMotion, OnStage, OnCapture)

    Routine Load() override;
    void LateUpdate() override;

    /// Back to the list.
    void OnClose();
    /// From its beginning. One that is over is held in its last pose.
    void OnMotion();
    void OnStage();
    void OnCapture();

private:
    Routine SelectProc(std::int32_t id, std::string name);
    Routine CaptureProc();
    void ShowList(bool isShown) const;
};
