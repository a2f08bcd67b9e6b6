#include "scenes/tutorial/TutorialGuideDialog.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

Routine TutorialGuideDialog::ShowOnce(TutorialFunction::Flag flag) {
    if (!TutorialFunction::GetFlag(flag))
        co_yield Question::In<TutorialGuideDialog>([flag](TutorialGuideDialog& guide) { guide.Setup(flag); });
}

void TutorialGuideDialog::Setup(TutorialFunction::Flag newFlag) {
    flag = newFlag;
    pageIndex = 0;
    isClosing = false;
}

Routine TutorialGuideDialog::Load() {
    Answer held;
    ScreenHolders::Instance()->tutorialHolder->AddAsset(std::int32_t(flag), held.Hand());
    co_yield held;
    ShowGuide();
}

void TutorialGuideDialog::ShowGuide() {
    const auto guide = ScreenHolders::Instance()->tutorialHolder->GetAsset(std::int32_t(flag));
    pages = guide ? guide->pages : std::vector<TutorialGuide::Page>();
    SettingDirect(guide ? Localized(guide->title) : "", "");
    ShowPage();
}

void TutorialGuideDialog::SetUpScene() {
    DialogBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { SceneCloseAction(); }));
}

void TutorialGuideDialog::Turn(int step) {
    pageIndex = std::clamp(pageIndex + step, 0, std::max(int(pages.size()) - 1, 0));
    ShowPage();
}

void TutorialGuideDialog::ShowPage() {
    dotPagenation->Setup(pageIndex, int(pages.size()));
    leftArrow->GetGameObject().SetActive(pageIndex > 0);
    rightArrow->GetGameObject().SetActive(pageIndex + 1 < int(pages.size()));
    if (pages.empty())
        return;
    const TutorialGuide::Page& page = pages[std::size_t(pageIndex)];
    dialogText->UpdateLocalize(page.text);
    icons.Show(tutorialImage, page.icons, [&page](TutorialGuideIcon& row, const std::string& icon) {
        row.icon->sprite = icon;
        row.arrow->SetActive(&icon != &page.icons.back());
    });
}

void TutorialGuideDialog::OnClickTap() {
    if (pageIndex + 1 < int(pages.size()))
        Turn(1);
    else if (!std::exchange(isClosing, true))
        StartCoroutine(CloseProc());
}

/// The back key does what a tap does.
void TutorialGuideDialog::SceneCloseAction(Callback) {
    if (MayBeClosed())
        OnClickTap();
}

Routine TutorialGuideDialog::CloseProc() {
    const InputHold hold;
    Answer stored;
    TutorialFunction::SetFlag(flag, stored.Hand());
    co_yield stored;
    CloseScene(this);
}
