#pragma once

#include "shell/chrome/UIPanel.hpp"

#include <set>

class SceneBase;

/// The input blocker, up while at least one InputHold lives. A hold covers what is open when it is taken; dialogs
/// opened later lie over the blocker.
class UIRay : public UIPanel {
public:
    FIELDS_OF(UIPanel)

    void MadeUp();
    void Start() override { Place(); }

    bool IsBlocking() const { return !holds.empty(); }

    /// What lies below this canvas order takes no touch.
    int Order() const { return holds.empty() ? 0 : *holds.rbegin(); }

private:
    friend class InputHold;

    void Place();

    std::multiset<int> holds; // the canvas order of each
};

/// Blocks input as long as it lives.
class InputHold {
public:
    InputHold();
    InputHold(const InputHold&) = delete;
    InputHold& operator=(const InputHold&) = delete;
    ~InputHold();

    /// Leaves free what lies over the scene, so that the player can answer there.
    void CoverUpTo(const SceneBase& scene);
    void CoverAll();

private:
    void Place(int order);

    const Ref<UIRay> ray;
    std::multiset<int>::iterator place;
};
