#include "scenes/startup/Title.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/account/Advertising.hpp"
#include "scenes/account/GDPRDialog.hpp"
#include "scenes/account/SupportMenuDialog.hpp"
#include "scenes/account/TermsDialogs.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/NvAdjust.hpp"
#include "shell/platform/NwPushManager.hpp"

namespace {

Routine ApplicationCloseCheck() {
    const Question sure = Question::YesNo(Localized("GEN_1101"));
    co_yield sure;
    if (sure.IsYes())
        Application::Current().GetDevice().wantsToQuit = true;
}

}

void Title::SetUpScene() {
    SceneBase::SetUpScene();
    LetQuit(*this);
    for (const Ref<Image>& logo : titleLogoimage)
        logo->sprite = sprites->LogoText().Name();
    anniversaryLogoImage->sprite = sprites->AnniversaryText().Name();
    anniversaryLogoImage->GetGameObject().SetActive(!anniversaryLogoImage->sprite.empty());
    const std::string player = Saves().userData.PlayerId();
    userId->SetText(
        Format("{0}:{1}", {Localized("TIT_0499"), LanguageMasterData::Blank() + (player.empty() ? "-" : player)}));
    version->SetText(Localized("CMN_0526", {NetworkConfig::Instance()->appVersion}));
}

void Title::LetQuit(SceneBase& scene) {
    const Callback ask = Bound(&scene, [&scene] { scene.StartCoroutine(ApplicationCloseCheck()); });
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(
        Bound(&scene, [&scene, ask] { scene.SceneCloseAction(ask); }));
}

/// The music comes with the logo.
void Title::FadeinStart() {
    animationContller->AddFunctionEvent("voice", Bound(this, [this] { StartCoroutine(BGMWait()); }));
    StartCoroutine(FadeinWait());
    SceneBase::FadeinStart();
}

Routine Title::BGMWait() {
    co_yield NextFrame;
    GeneralRoot::Instance()->PlayBgm(BgmState::Title);
}

Routine Title::FadeinWait() {
    co_yield NextFrame;
    while (animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    titleLogoEffectAnimation->Play("loop", false, 1, true);
    WaitForTouch();
}

void Title::WaitForTouch() {
    ViewActive(true, true);
    tapAnimation->Play("loop", false, 1, true);
}

void Title::TouchScreen() {
    if (!IsSceneEnable())
        return;
    ViewActive(false, true);
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_title_call);
    tapAnimation->Play("out");
    StartCoroutine(TitleProcessing());
}

void Title::OpenSupportMenuDialog() {
    OpenDialog(SupportMenuDialog::TAG);
}

void Title::OnInquiryButtonPressed() {
    OpenDialog(InquiryDialog::TAG);
}

Routine Title::TitleProcessing() {
    using SelectType = InitialDownload::SelectType;
    const Ref<ClientRequest> requests = ClientRequest::Instance();
    const Saved::UserData& account = Saves().userData;
    if (account.IsCreateUser())
        requests->StartCheckVersion();
    while (requests->IsCheckingVersion())
        co_yield NextFrame;
    co_yield VersionCheckProc();
    NwPushManager::Instance()->Initialize();
    if (account.IsCreateUser())
        co_yield TermsOfServiceUpdateDialog::CheckProc();
    else
        co_yield NewPlayerProc();
    if (!account.IsCreateUser())
        co_return WaitForTouch();

    if (GDPRDialog::Consent().analytics)
        NvAdjust::Init();
    NvAdjust::AddSessionCallbackParameter("app_user_id", account.PlayerId());
    const WaitingSign sign(this);
    co_yield TitleLoad::SyncProc();
    const TutorialFunction::State state = TutorialFunction::GetState();
    const InitialDownload missing = InitialDownload::Measure();
    const auto answer = std::make_shared<SelectType>(SelectType::NoNeedUpdate);
    if (state == TutorialFunction::State::FinishedAll)
        co_yield missing.AskProc(answer);
    if (*answer == SelectType::NotSelectUpdate)
        co_return WaitForTouch();
    if (*answer == SelectType::SelectUpdate)
        co_yield Question::In<InitialAssetDownload>(
            [missing](InitialAssetDownload& screen) { screen.Setting(missing); });
    else if (state > TutorialFunction::State::FinishedFirstBattle)
        co_yield TitleLoad::OpenProc();
    ForceAnimationDisable();
    TutorialFunction::GoNext();
}

/// Ends without an account when the player turned back.
Routine Title::NewPlayerProc() {
    co_yield Question::Of(Advertising::TAG);
}
