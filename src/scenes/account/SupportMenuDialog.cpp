#include "scenes/account/SupportMenuDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "scenes/news/InformationList.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/AssetDownloadFlow.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"

namespace {

std::string OfficialWebSetting() {
    return std::string("official_website_") + Languages::Of(LanguageMasterData::ViewLanguage()).website;
}

}

void SupportMenuDialog::SetUpScene() {
    DialogBase::SetUpScene();
    if (!Saves().userData.IsCreateUser())
        for (const Ref<ButtonExpansion>& button : NonUseButton)
            button->Disable(true);
    if (!AccountCooperationDialog::IsOffered())
        choices.at(std::size_t(SelectType::AccountCooperation) - 1)->Disable(true);
}

void SupportMenuDialog::SetSelectType(int type) {
    if (!IsSceneEnable())
        return;
    switch (SelectType(type)) {
    case SelectType::None:
        break;
    case SelectType::Infomation:
        OpenDialog<InformationList>([](InformationList& list) { list.SetWithoutMission(); });
        break;
    case SelectType::CashClear:
        Act(OnCCButtonPressed());
        break;
    case SelectType::AccountCooperation:
        Act(AccountCooperationDialog::RegistryOpen());
        break;
    case SelectType::Question:
        OpenDialog(InquiryDialog::TAG);
        break;
    case SelectType::Dl:
        Act(OnDLButtonPressed());
        break;
    case SelectType::OfficialWeb:
        OnWebSite(OfficialWebSetting());
        break;
    case SelectType::SNS1:
        OnWebSite("official_twitter_jp");
        break;
    case SelectType::SNS2:
        OnWebSite("official_line_jp");
        break;
    }
}

Routine SupportMenuDialog::OnCCButtonPressed() {
    const ::Question sure = ::Question::YesNo(Localized("TIT_0300"));
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    GeneralRoot::Instance()->ClearCache();
    SceneRoot::Instance()->ForceTitleBack();
}

Routine SupportMenuDialog::OnDLButtonPressed() {
    Answer wanted;
    co_yield AssetDownloadFlow::AllAssetBundleLoadCheck({}, wanted.Hand(), false);
    if (!wanted.HasCome())
        co_return;
    co_yield ::Question::In<AllAssetBundleDownloader>([](AllAssetBundleDownloader&) {});
    SceneRoot::Instance()->ForceTitleBack();
}

void SupportMenuDialog::OnWebSite(const std::string& setting) {
    if (const auto address = common_setting::GetData(setting))
        Browser::Open(address->value);
}
