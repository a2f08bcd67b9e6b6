#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

#include <map>
#include <string>

/// The back button on the screen. Each scene says what it does there; without a word from the one on top it does
/// nothing.
class UIBackButton : public UIPanel {
public:
    Ref<ButtonExpansion> button;
    FIELDS_OF(UIPanel, button)

    void Start() override;

    /// For the scene that is on top now. The first word of a scene holds.
    void CallSetting(Callback action);
    void ClearEvent() { actions.clear(); }
    void UpdateEvent(const std::string& closedTag);

    /// Runs the action of the scene on top, unless something else opens, closes or blocks.
    void ButtonAction();

    /// The player goes back, so that the screens play their animations the other way round.
    bool IsBack() const { return isBack; }
    void ResetBackFlag() { isBack = false; }

private:
    std::map<std::string, Callback> actions;
    bool isBack = false;
};
