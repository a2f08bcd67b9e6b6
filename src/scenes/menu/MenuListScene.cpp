#include "scenes/menu/MenuListScene.hpp"

#include "data/MasterDataManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"
#include "shell/util/Define.hpp"
#include "shell/web/WebViewPopup.hpp"

namespace {

/// Such pages are written in Japanese and in English.
void OpenPage(const char* settingInJapanese, const char* settingInEnglish) {
    const bool isJapanese = LanguageMasterData::ViewLanguage() == Language::Japanese;
    Browser::Open(MasterDataManager::CommonSetting(isJapanese ? settingInJapanese : settingInEnglish));
}

}

void MenuListScene::SetUpScene() {
    SceneBase::SetUpScene();
    SetBack();
    for (const MenuWay& way : ways)
        way.button->AddOnClickEvent(Free([tag = way.sceneTag] { SceneRoot::Instance()->OpenScene(tag); }));
}

void OtherMenuScene::OnTitle() {
    Act(TitleProc());
}

void OtherMenuScene::OnAccountCooperationButtonPressed() {
    Act(AccountCooperationDialog::RegistryOpen());
}

Routine OtherMenuScene::TitleProc() {
    const Question sure = Question::YesNo(Localized("OTH_0100"));
    co_yield sure;
    if (sure.IsYes())
        SceneRoot::Instance()->ForceTitleBack({}, false, Define::titleSceneTag);
}

void SupportMenuScene::OnTermsOfservice() {
    OpenPage("terms_uri_ja", "terms_uri_other");
}

void SupportMenuScene::OnPrivacyPolicy() {
    OpenPage("privacy_uri_ja", "privacy_uri_other");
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
