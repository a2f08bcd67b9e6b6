#pragma once

#include "engine/ui/Toolkit.hpp"

#include <map>
#include <string>

/// The device's back key. Each scene may say what the key does while it is on top; else it is the back button's turn.
class AndroidBackButton : public Component {
public:
    FIELDS()

    void SetBackButtonAction(Callback action) { backButtonAction = std::move(action); }
    void Awake() override;

    // For the scene that is on top now. A custom action comes before that of a dialog.
    void SetDialogCloseAction(Callback action);
    void RemoveDialogCloseAction();
    void SetCutomAction(Callback action);
    void RemoveCutomAction();
    // For a scene that something may lie over
    void SetCutomAction(const std::string& sceneTag, Callback action) { customAction[sceneTag] = std::move(action); }
    void RemoveCutomAction(const std::string& sceneTag) { customAction.erase(sceneTag); }
    /// There is no way back from the scene on top, and the player is told so.
    void NonBackKeyTextEnabled();

    /// For the open menu, which lies over the scene that is on top now.
    void SetGeneralAction(Callback action);
    void DisposeGeneralAction() { generalActon = {}; }

    void Dispose();
    void Dispose(const std::string& sceneTag);
    void OnKeyBack();

private:
    bool IsHeldByTutorial() const;
    void OnKeyBackInTutorial();
    static bool IsGuidedBattle();
    static void CloseDialog(const Callback& closeAction);

    std::map<std::string, Callback> dialogCloseAction, customAction;
    Callback generalActon, backButtonAction;
    std::string generalSceneTag;
};
