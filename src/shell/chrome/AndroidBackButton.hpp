#pragma once

#include "engine/ui/Toolkit.hpp"

#include <map>
#include <string>

/// The device's back key. A dialog says what the key does while it is on top.
class AndroidBackButton : public Component {
public:
    void SetDialogCloseAction(Callback action);
    void Dispose(const std::string& sceneTag) { dialogCloseActions.erase(sceneTag); }
    void OnKeyBack();

private:
    std::map<std::string, Callback> dialogCloseActions;
};
