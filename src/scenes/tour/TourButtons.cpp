#include "scenes/tour/TourButtons.hpp"

void TourButtons::DoneStart() {
    TourPage::DoneStart();
    toggle->Setup(true);
    tabs->Setup(0);
    OnTab(0);
}

void TourButtons::OnTab(int index) {
    for (std::size_t i = 0; i < sheets.size(); i++)
        sheets[i]->SetActive(static_cast<int>(i) == index);
}

void TourButtons::OnLock() {
    isLocked = !isLocked;
    if (isLocked)
        locked->SetLock();
    else
        locked->ResetAnimation();
}

void TourButtons::OnSwitch(bool isOn) {
    if (isOn)
        decide->Active();
    else
        decide->Disable();
}
