#include "shell/dialogs/LoadProgress.hpp"

#include "shell/chrome/ConnectingView.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ShowProgress.hpp"

void LoadProgress::StartWork(std::shared_ptr<IProgressWork> work, CallbackOf<LoadProgress&> onEnded) {
    if (isInProgress)
        return Log("LoadProgress", "already in progress");
    StartCoroutine(WorkInProgress(std::move(work), std::move(onEnded)));
}

Routine LoadProgress::WorkInProgress(std::shared_ptr<IProgressWork> work, CallbackOf<LoadProgress&> onEnded) {
    {
        isInProgress = true;
        const Finally ended([this] { isInProgress = false; });
        const InputHold hold;
        ConnectingView connecting;
        const LoadType type = work->GetLoadType();
        if (type == LoadType::Connect)
            connecting.Show();
        loadtypeText->UpdateLocalize(type == LoadType::Connect    ? "GEN_0204"
                                     : type == LoadType::Download ? "GEN_0202"
                                                                  : "GEN_0206");
        UpdateView(0);
        while (!work->IsDone()) {
            UpdateView(work->DoWork());
            co_yield NextFrame;
        }
        UpdateView(1);
    }
    onEnded(*this);
}

void LoadProgress::UpdateView(float rate) {
    ShowProgress(*playerGauge, *progressText, rate);
}

void LoadProgress::Close() {
    StartCoroutine(CloseProc());
}

/// A close is ignored while another scene does, such as an error that the player has just read.
Routine LoadProgress::CloseProc() {
    while (SceneRoot::Instance()->IsCloseSceneNow())
        co_yield NextFrame;
    CloseScene(this);
}

void LoadProgress::Dispose() {
    GeneralRoot::Instance()->Picture()->ResetPowerSavingAsUserSetting();
    DialogBase::Dispose();
}
