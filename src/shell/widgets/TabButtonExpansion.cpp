#include "shell/widgets/TabButtonExpansion.hpp"

#include <algorithm>

void TabButtonExpansion::MadeUp() {
    ButtonExpansion::MadeUp();
    if (Animator* const look = GetGameObject().Get<Animator>())
        look->controllerName = "TabButton";
}

void TabButtonExpansion::Active(bool isForce, bool isRayActive) {
    isInavtive = false;
    ButtonExpansion::Active(isForce, isRayActive);
}

void TabButtonExpansion::Disable(bool isForce, bool isRayActive) {
    isInavtive = true;
    ButtonExpansion::Disable(isForce, isRayActive);
}

void TabButtonExpansion::OnPointerClick(const PointerEvent& event) {
    onTabChangeEvent(GetGameObject().Name());
    ButtonExpansion::OnPointerClick(event);
}

void TabButtonExpansion::SetIsEnable(bool isEnable) {
    if (!GetGameObject().ActiveInHierarchy() || isInavtive)
        return;
    StopAllCoroutines();
    StartCoroutine(ShowChoice(isEnable));
}

Routine TabButtonExpansion::ShowChoice(bool isChosen) {
    const std::string state = animator ? animator->NowState() : "none";
    if (state != "empty" && state != "inactive" && state != "none")
        do
            co_yield NextFrame;
        while (isAnimationPlaying());
    if (isChosen)
        SetActive();
    else
        ShowUnchosen();
}

void CheckButtonExpansion::SetIsEnable(bool isEnable) {
    TabButtonExpansion::SetIsEnable(isEnable);
    checkMark->alpha = isEnable ? 1 : 0;
    if (isEnable && checkAnimation)
        checkAnimation->Play("on");
}

void TabButtonGroup::Setup(int index) {
    for (std::size_t i = 0; i < tabButtons.size(); i++) {
        const bool isChosen = static_cast<int>(i) == index;
        tabButtons[i]->SetIsEnable(isChosen);
        if (isSelectedInvalid)
            tabButtons[i]->SetEnabled(!isChosen);
    }
}

void TabButtonGroup::OnTabChangeEvent(const std::string& tabName) {
    if (tabName.empty())
        return;
    const auto found = std::ranges::find_if(
        tabButtons, [&tabName](const Ref<TabButtonExpansion>& tab) { return tab->GetGameObject().Name() == tabName; });
    const int index = found == tabButtons.end() ? -1 : static_cast<int>(found - tabButtons.begin());
    Setup(index);
    onTabChangeEvent(index);
}
