#include "shell/chrome/ConnectingView.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"

void ConnectingView::Show() {
    if (!std::exchange(isShown, true))
        GeneralRoot::Instance()->GetUILoading()->Active(true);
}

void ConnectingView::Hide() {
    if (std::exchange(isShown, false) && GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetUILoading()->Disable();
}
