#pragma once

#include "shell/chrome/UIPanel.hpp"

#include <vector>

/// The counted input blocker. A hold covers what is open when it is taken; dialogs opened later lie over the blocker.
class UIRay : public UIPanel {
public:
    FIELDS_OF(UIPanel)

    void MadeUp();
    void Start() override { Place(); }

    void Active();

    /// Takes off the newest hold, or all of them.
    void Disable(bool isForce = false);
    int ReferringCount() const { return static_cast<int>(holds.size()); }
    bool IsBlocking() const { return !holds.empty(); }

    /// What lies below this canvas order takes no touch.
    int Order() const;

private:
    void Place();

    std::vector<int> holds; // the canvas order of each
};

/// Blocks input as long as it lives.
class InputHold {
public:
    InputHold();
    InputHold(const InputHold&) = delete;
    InputHold& operator=(const InputHold&) = delete;
    ~InputHold();
};
