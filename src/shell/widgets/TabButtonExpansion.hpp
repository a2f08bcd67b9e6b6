#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// One of a row of tabs.
class TabButtonExpansion : public ButtonExpansion {
public:
    EventOf<std::string> onTabChangeEvent; // with the name of the tab's object
    FIELDS_OF(ButtonExpansion, onTabChangeEvent)

    void MadeUp();
    void Active(bool isForce = true, bool isRayActive = true) override;
    void Disable(bool isForce = false, bool isRayActive = false) override;
    void OnPointerClick(const PointerEvent& event) override;

    /// Shows whether it is the chosen one.
    virtual void SetIsEnable(bool isEnable);

protected:
    virtual void ShowUnchosen() { SetEmpty(); }

private:
    Routine ShowChoice(bool isChosen);

    bool isInavtive = false;
};

/// One of several things to choose from. Those that aren't chosen look selectable, not empty.
class SelectButtonExpansion : public TabButtonExpansion {
public:
    FIELDS_OF(TabButtonExpansion)

protected:
    void ShowUnchosen() override { SetSelect(); }
};

/// A tab that is ticked while it is chosen.
class CheckButtonExpansion : public TabButtonExpansion {
public:
    Ref<CanvasGroup> checkMark;
    Maybe<AnimationContller> checkAnimation;
    FIELDS_OF(TabButtonExpansion, checkMark, checkAnimation)

    void SetIsEnable(bool isEnable) override;
};

class TabButtonGroup : public Component {
public:
    std::vector<Ref<TabButtonExpansion>> tabButtons;
    bool isSelectedInvalid = true; // the chosen tab takes no touches
    EventOf<int> onTabChangeEvent; // with the place of the chosen tab
    FIELDS(tabButtons, isSelectedInvalid, onTabChangeEvent)
    OPERATIONS(OnTabChangeEvent)

    void Setup(int index);
    void OnTabChangeEvent(const std::string& tabName);
};
