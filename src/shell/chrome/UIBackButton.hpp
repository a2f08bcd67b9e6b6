#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

#include <map>
#include <string>

/// The back button on the screen. Each scene says what it does there.
class UIBackButton : public UIPanel {
public:
    Ref<ButtonExpansion> button;
    Ref<CanvasGroup> group;
    FIELDS_OF(UIPanel, button, group)

    void MadeUp();
    void Start() override;

    /// Only hides it: it comes back once a scene has said what it does.
    bool Display() const override { return group->alpha == 1; }
    void SetDisplay(bool value) override;
    void SetForceDisplay(bool value);

    /// For the scene that is on top now. A tap does what was said last, the device's key what was said first.
    void CallSetting(Callback action);
    /// A dialog may lie over the scene by now.
    void CallSetting(const std::string& sceneTag, Callback action);
    void CallSetting(const std::string& nextSceneTag, Callback onLoad, Callback onFinish,
                     SceneChangeProductionType type);
    /// Some scene has said where it leads.
    bool HasEvent() const { return !buttonEventStack.empty(); }
    void ClearEvent();
    /// The button does again what the scene wants that is on top then.
    void UpdateEvent(const std::string& closedTag);

    /// Runs the action of the scene on top, unless something else opens, closes or blocks.
    void ButtonAction();
    /// Tells the player for a moment that there is no way back here.
    void ShowNonBackText();

    /// The tutorial asks for a tap on this button.
    void SetEnableMask();
    void SetDisableMask();

    /// The player goes back, so that the screens play their animations the other way round.
    bool IsBack() const { return isBack; }
    void DefaultEvent() { isBack = true; }
    void ResetBackFlag() { isBack = false; }

private:
    void GoBack(Callback action);

    std::map<std::string, Callback> buttonEventStack;
    bool isBack = false;
    bool isWaiting = false; // for a scene that says what it does
};
