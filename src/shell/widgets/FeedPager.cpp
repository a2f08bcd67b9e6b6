#include "shell/widgets/FeedPager.hpp"

void FeedPager::Setup() {
    SetupButton();
    backButton->AddOnClickEvent(Bound(this, [this] { fixedScrollRect->ForceBack(); }));
    forwardButton->AddOnClickEvent(Bound(this, [this] { fixedScrollRect->ForceNext(); }));
}

void FeedPager::SetupButton() {
    backButton->GetGameObject().SetActive(fixedScrollRect->NowPage() > 0);
    forwardButton->GetGameObject().SetActive(fixedScrollRect->NowPage() < fixedScrollRect->LastPage());
}

void FeedPager::SetButtonActive(bool isActive) {
    for (const Ref<ButtonExpansion>& button : {backButton, forwardButton})
        if (isActive)
            button->Active();
        else
            button->Disable();
}
