#include "scenes/menu/MenuListScene.hpp"

#include "data/master/SettingGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"
#include "shell/web/WebViewPopup.hpp"

namespace {

/// Where players say that they don't want their data used. Empty when there is no such page.
std::string OptOutPage() {
    const auto setting = common_setting::GetData("gdpr_opt_out_uri");
    return setting && Browser::IsWebAddress(setting->value) ? setting->value : "";
}

}

void MenuListScene::SetUpScene() {
    SceneBase::SetUpScene();
    SetBack();
    for (const MenuWay& way : ways)
        way.button->AddOnClickEvent(Free([tag = way.sceneTag] { OpenDialog(tag); }));
}

void OtherMenuScene::SetUpScene() {
    MenuListScene::SetUpScene();
    if (!AccountCooperationDialog::IsOffered())
        linkButton->Disable(true);
    GDPRButton->GetGameObject().SetActive(!OptOutPage().empty());
}

void OtherMenuScene::OnTitle() {
    Act(TitleProc());
}

void OtherMenuScene::OnGDPR() {
    Browser::Open(OptOutPage());
}

void OtherMenuScene::OnAccountCooperationButtonPressed() {
    Act(AccountCooperationDialog::RegistryOpen());
}

Routine OtherMenuScene::TitleProc() {
    const Question sure = Question::YesNo(Localized("OTH_0100"));
    co_yield sure;
    if (sure.IsYes())
        SceneRoot::Instance()->ForceTitleBack();
}

void SupportMenuScene::OnTermsOfservice() {
    Browser::OpenPage("terms");
}

void SupportMenuScene::OnPrivacyPolicy() {
    Browser::OpenPage("privacy");
}

void SupportMenuScene::OnCopyright() {
    WebViewPopup::OpenCopyright();
}

void SupportMenuScene::OnCredit() {
    OpenDialog<CommonTextScrollDialog>([](CommonTextScrollDialog& dialog) { dialog.Setting("OTH_0203", "OTH_0600"); },
                                       {}, "CommonTextScrollDialog");
}

void SupportMenuScene::OnCommercialTransaction() {
    WebViewPopup::OpenCommercialTransaction();
}

void SupportMenuScene::OnFundSettlement() {
    WebViewPopup::OpenFundSettlement();
}
