#include "scenes/startup/SelectInitDownload.hpp"

#include "assets/AssetDownloadFlow.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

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
    for (const auto isDone = std::make_shared<bool>(false); !*isDone;) {
        const auto isAll = std::make_shared<bool>(false);
        co_yield SelectDownloadProc(isAll);
        co_yield DownloadProc(*isAll, isDone);
    }
    Answer stored;
    TutorialFunction::SetState(TutorialFunction::State::Downloaded, stored.Hand());
    co_yield stored;
    TutorialFunction::GoNext();
}

Routine SelectInitDownload::SelectDownloadProc(std::shared_ptr<bool> isAll) const {
    const std::string sizes = Localized("TIT_0412", {AssetDownloadFlow::GetSizeFormatText(missing.Size()),
                                                     AssetDownloadFlow::GetSizeFormatText(allAssetSize)});
    const Question choice = Question::In<SelectInitialLoadDialog>([sizes](SelectInitialLoadDialog& dialog) {
        dialog.SettingDirect(Localized("TIT_0410"), Localized("TIT_0411") + "\n\n" + sizes);
        dialog.hintText->UpdateLocalize("TIT_0413");
        dialog.SetupButtonText("CMN_0194", "CMN_0193");
    });
    co_yield choice;
    *isAll = choice.IsYes();
}

Routine SelectInitDownload::DownloadProc(bool isAll, std::shared_ptr<bool> isDone) const {
    if (isAll) {
        const Question sure =
            Question::YesNo(Localized("TIT_0420", {AssetDownloadFlow::GetSizeFormatText(allAssetSize)}));
        co_yield sure;
        if (!sure.IsYes())
            co_return;
        co_yield Question::In<AllAssetBundleDownloader>([](AllAssetBundleDownloader& screen) { screen.SetInitLoad(); });
    } else {
        co_yield Question::In<InitialAssetDownload>(
            [download = missing](InitialAssetDownload& screen) { screen.Setting(download); });
    }
    *isDone = true;
}
