#pragma once

#include "engine/ui/Toolkit.hpp"

#include <map>
#include <string>

/// The device's back key. Each scene may say what the key does while it is on top; else it is the back button's turn.
class AndroidBackButton : public Component {
public:
    FIELDS()

    // For the scene that is on top now. A custom action comes before that of a dialog.
    void SetDialogCloseAction(Callback action);
    void RemoveDialogCloseAction();
    void SetCutomAction(Callback action);
    void RemoveCutomAction();
    void RemoveCutomAction(const std::string& sceneTag) { customActions.erase(sceneTag); }

    void Dispose();
    void Dispose(const std::string& sceneTag);
    void Awake() override;
    void OnKeyBack();

private:
    std::map<std::string, Callback> dialogCloseActions, customActions;
};
