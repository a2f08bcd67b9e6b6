#include "scenes/account/ReviewDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/Browser.hpp"

void ReviewDialog::SetUpScene() {
    DialogBase::SetUpScene();
    SettingDirect("", Localized("ONL_0300", {Localized("ONL_0305")}) + "\n" + Localized("ONL_0301"));
}

void ReviewDialog::OnReview() {
    Browser::Open(NetworkConfig::Instance()->StoreURL());
}

Routine ReviewDialog::CoJudge() {
    Saved::Story& saved = Saves().storyData;
    if (saved.GetReviewFlag())
        co_return;
    const Question review = Question::In<ReviewDialog>([](ReviewDialog&) {});
    co_yield review;
    if (review.IsYes())
        co_yield Question::In<InquiryDialog>([](InquiryDialog&) {});
    saved.SetReviewFlag(1);
    co_yield saved.SaveProc();
}
