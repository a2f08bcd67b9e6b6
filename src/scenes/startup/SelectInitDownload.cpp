#include "scenes/startup/SelectInitDownload.hpp"

#include "assets/bundles/AssetBundleManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/AssetDownloadFlow.hpp"

void SelectInitialLoadDialog::DoneStart() {
    GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    SubSelectDialog::DoneStart();
}

void SelectInitDownload::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(SelectFlow());
}

Routine SelectInitDownload::SelectFlow() {
    missing = InitialDownload::Measure();
    allAssetSize = AssetBundleManager::Instance()->GetDownloadSizeByLoadAllAssetBundles() + missing.masterSize;
    AnswerOf<bool> isAll;
    co_yield ChooseProc(isAll.Hand());
    if (*isAll)
        co_yield Question::In<AllAssetBundleDownloader>([](AllAssetBundleDownloader& screen) { screen.SetInitLoad(); });
    else
        co_yield Question::In<InitialAssetDownload>(
            [download = missing](InitialAssetDownload& screen) { screen.Setting(download); });
    Answer stored;
    TutorialFunction::SetState(TutorialFunction::State::Downloaded, stored.Hand());
    co_yield stored;
    TutorialFunction::GoNext();
}

Question SelectInitDownload::AskHowMuch() const {
    const std::string sizes = Localized("TIT_0412", {AssetDownloadFlow::GetSizeFormatText(missing.Size()),
                                                     AssetDownloadFlow::GetSizeFormatText(allAssetSize)});
    return Question::In<SelectInitialLoadDialog>([sizes](SelectInitialLoadDialog& dialog) {
        dialog.SettingDirect(Localized("TIT_0410"), Localized("TIT_0411") + "\n\n" + sizes);
        dialog.hintText->UpdateLocalize("TIT_0413");
        dialog.SetupButtonText("CMN_0194", "CMN_0193");
    });
}

Routine SelectInitDownload::ChooseProc(CallbackOf<bool> choose) const {
    const BackdropHold backdrop;
    for (;;) {
        const Question isAll = AskHowMuch();
        co_yield isAll;
        if (!isAll.IsYes())
            co_return choose(false);
        const Question sure =
            Question::YesNo(Localized("TIT_0420", {AssetDownloadFlow::GetSizeFormatText(allAssetSize)}));
        co_yield sure;
        if (sure.IsYes())
            co_return choose(true);
    }
}
