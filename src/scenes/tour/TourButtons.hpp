#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/DecideButton.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/ToggleGroup.hpp"
#include "shell/widgets/UIMenuButton.hpp"

/// Everything that can be pressed, on two sheets with tabs.
class TourButtons : public TourPage {
public:
    Ref<TabButtonGroup> tabs;
    std::vector<Ref<GameObject>> sheets; // one for each tab
    Ref<ButtonExpansion> plain, simple, locked, lock;
    Ref<ToggleGroup> toggle;
    Ref<DecideButton> decide; // usable while the toggle is on
    Ref<UIMenuButton> menu;
    Ref<ButtonExpansion> menuButton;
    Ref<Badge> badge;
    FIELDS_OF(TourPage, tabs, sheets, plain, simple, locked, lock, toggle, decide, menu, menuButton, badge)
    OPERATIONS_OF(TourPage, OnTab, OnTap, OnHold, OnLock, OnSwitch, OnDecide, OnMenu)

    void OnTab(int index);
    void OnTap() { Say("TOU_0110", {++taps}); }
    void OnHold() { Say("TOU_0111"); }
    void OnLock();
    void OnSwitch(bool isOn);
    void OnDecide() { Say("TOU_0113"); }
    void OnMenu() { badge->SetNumber(badge->GetNumber() + 33); }

protected:
    void DoneStart() override;

private:
    int taps = 0;
    bool isLocked = false;
};
