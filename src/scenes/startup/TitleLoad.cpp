#include "scenes/startup/TitleLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/home/HomeInfo.hpp"
#include "shell/chrome/LoadHold.hpp"
#include "shell/chrome/OwnProgress.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ShowProgress.hpp"

Routine TitleLoad::SyncProc() {
    co_yield ClientRequest::GetParty();
    co_yield TutorialFunction::SyncStateAndFlags();
}

Routine TitleLoad::OpenProc() {
    co_yield Question::Of(TAG);
}

void TitleLoad::Hide() {
    isHidden = true;
    auto& group = *sceneObject->Get<CanvasGroup>();
    group.alpha = 0;
    group.blocksRaycasts = false;
    sceneObject->Find("touchArea")->SetActive(false);
}

void TitleLoad::SetUpScene() {
    SceneBase::SetUpScene();
    UpdateGage(0); // the screen below shows it from now on
}

void TitleLoad::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(LoadingProc());
}

Routine TitleLoad::LoadingProc() {
    const LoadHold load;
    const OwnProgress own;
    InputHold hold;
    if (isHidden)
        hold.CoverUpTo(*ActiveScene());
    Answer tables;
    DataBaseRoot::Instance()->MasterData->loader->LoadAllMasterData({}, tables.Hand(), false);
    // While the servers answer.
    const RoutineHandle assets = StartCoroutine(AssetHolderRoot::Instance()->LoadCommonAssetsProc());
    co_yield tables;
    if (!tables.HasCome())
        co_return; // the player gave up, and is on the way to the title
    if (Saves().userData.IsCreateUser())
        co_yield PlayerProc();
    co_yield assets;
    PlayerProgressUpdate(1);
    while (playerGage->GageValue() < 1)
        co_yield NextFrame;
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
    CloseScene(this);
}

Routine TitleLoad::PlayerProc() {
    const auto done = std::make_shared<float>(0);
    co_yield SceneRoot::Instance()->DownloadUserData(
        Bound(this, [this, done] { PlayerProgressUpdate(++*done / SceneRoot::DOWNLOAD_STEPS); }));
    if (TutorialFunction::GetState() == TutorialFunction::State::FinishedAll)
        co_yield ClientRequest::CheckNewDay({.nonce = NewNonce()});
    else
        co_yield UpdateHomeInfo();
    co_yield MissionManager::Instance()->Init();
}

/// From wherever the gauge is now.
void TitleLoad::PlayerProgressUpdate(float rate) {
    Restart(*this, playerProgressProc, ProgressUpdating(rate));
}

Routine TitleLoad::ProgressUpdating(float target) {
    constexpr float DURATION = 0.4f;
    const float start = playerGage->GageValue();
    for (float left = DURATION; left > 0; left -= Clock().DeltaTime()) {
        UpdateGage(target + (start - target) * left / DURATION);
        co_yield NextFrame;
    }
    UpdateGage(target);
}

void TitleLoad::UpdateGage(float rate) {
    ShowProgress(*playerGage, *progressText, rate);
}
