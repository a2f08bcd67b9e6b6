#include "scenes/menu/InquiryDialog.hpp"

#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/platform/Browser.hpp"
#include "shell/platform/NwPushManager.hpp"
#include "shell/platform/QvHVRSystem.hpp"
#include "shell/util/Utility.hpp"

namespace {

std::string PlayerId() {
    return Saves().userData.PlayerId();
}

}

void InquiryDialog::SetUpScene() {
    DialogBase::SetUpScene();
    const bool hasId = !PlayerId().empty(); // not before he has an account
    playerIdText->SetText(hasId ? PlayerId() : "-");
    hasId ? copyButton->Active() : copyButton->Disable(true);
}

void InquiryDialog::OnCopy() {
    Utility::CopyBuffer(PlayerId());
}

void InquiryDialog::OnInquiry() {
    const bool isJapanese = LanguageMasterData::ViewLanguage() == Language::Japanese;
    const std::string page =
        MasterDataManager::CommonSetting(isJapanese ? "support_uri_ja_android" : "support_uri_other_android");
    Browser::Open(QvHVRSystem::GetFaqURL(page, PlayerId(), NwPushManager::Instance()->settings->support));
}
