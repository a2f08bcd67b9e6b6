#include "shell/chrome/LoadingView.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"

LoadingView::LoadingView(bool isShown, bool isDownload) : isShown(isShown) {
    if (!isShown)
        return;
    GeneralRoot::Instance()->GetUILoading()->Active(false);
    if (isDownload)
        GeneralRoot::Instance()->GetUILoading()->GageActive();
}

LoadingView::~LoadingView() {
    if (isShown && GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetUILoading()->Disable();
}
