#include "scenes/startup/Title.hpp"

#include "assets/LanguageMasterData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

void Title::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(
        Bound(this, [this] { SceneCloseAction(Bound(this, [this] { StartCoroutine(ApplicationCloseCheck()); })); }));
    for (const Ref<Image>& logo : titleLogoimage)
        logo->sprite = sprites->LogoText().Name();
    anniversaryLogoImage->sprite = sprites->AnniversaryText().Name();
    anniversaryLogoImage->GetGameObject().SetActive(!anniversaryLogoImage->sprite.empty());
    const std::string player = UserDataRoot::Instance()->localSaveData->userData.PlayerId();
    userId->SetText(LanguageMasterData::GetLocalizeText("TIT_0499") + ":" + (player.empty() ? "-" : player));
    version->SetText(LanguageMasterData::GetLocalizeText("CMN_0526", {NetworkConfig::Instance()->appVersion}));
}

/// The back key quits the game here.
Routine Title::ApplicationCloseCheck() {
    const Question sure = Question::YesNo(LanguageMasterData::GetLocalizeText("GEN_1101"));
    co_yield sure;
    if (sure.IsYes())
        Application::Current().GetDevice().wantsToQuit = true;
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

Routine Title::TitleProcessing() {
    const Ref<ClientRequest> requests = ClientRequest::Instance();
    if (UserDataRoot::Instance()->localSaveData->userData.IsCreateUser())
        requests->StartCheckVersion();
    while (requests->IsCheckingVersion())
        co_yield NextFrame;
    co_yield VersionCheckProc();
    if (!UserDataRoot::Instance()->localSaveData->userData.IsCreateUser()) {
        co_yield NewPlayerProc();
        if (!UserDataRoot::Instance()->localSaveData->userData.IsCreateUser())
            co_return WaitForTouch();
    }
    co_yield TitleLoad::EnterProc();
    ForceAnimationDisable();
    SceneRoot::Instance()->ChangeNewDayScene(true);
}

/// Ends without an account when the player turned back.
Routine Title::NewPlayerProc() {
    Answer closed;
    if (SceneRoot::Instance()->OpenScene("Advertising", {}, {}, closed.Hand()))
        co_yield closed;
}
