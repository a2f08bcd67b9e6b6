#include "support/client/SmallScreen.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/spare/ManagedCoroutine.hpp"

void SmallScreen::OnOpenSub() {
    SceneRoot::Instance()->OpenScene("Sub", {}, {}, {});
}

void SmallScreen::MayThrow(const std::string& step) const {
    if (throwsIn == step)
        throw std::runtime_error("broken " + step);
}

void SmallScreen::BeforeLoad(Callback loadEvent) {
    MayThrow("BeforeLoad");
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void SmallScreen::DoneStart() {
    MayThrow("DoneStart");
    SceneBase::DoneStart();
}

void SmallScreen::DoneEnd() {
    MayThrow("DoneEnd");
    SceneBase::DoneEnd();
}

void SmallScreen::Dispose() {
    MayThrow("Dispose");
    SceneBase::Dispose();
}

void SmallScreen::SetUpScene() {
    MayThrow("SetUpScene");
    SceneBase::SetUpScene();
    if (PiledScene().Get() == this)
        SetBack();
}

Routine SmallScreen::ChangeSceneCheckProc() {
    MayThrow("ChangeSceneCheckProc");
    if (!asksOnLeave)
        co_return;
    SetChangeSceneEnable(false);
    const Callback onYes = Bound(this, [this] { SetChangeSceneEnable(true); });
    const auto ask = [onYes](CommonDialog& dialog) { dialog.SetupYesNo("Leave?", onYes); };
    Answer closed;
    while (!OpenDialog<CommonDialog>(ask, closed.Hand()))
        co_yield NextFrame;
    co_yield closed;
}

Routine SmallScreen::CommonLoadProc() {
    if (SceneTag() == "InitialLoad") { // also after a return to the title
        co_yield GeneralRoot::Instance()->ChangeLanguageProc(LanguageMasterData::ViewLanguage());
        co_yield AssetHolderRoot::Instance()->LoadCommonAssetsProc();
    }
    co_yield SceneBase::CommonLoadProc();
    const auto request = ManagedCoroutine::Start(*this, RequestProc());
    co_yield request;
    if (request->IsFailed())
        title->text = "No connection"; // the screen is shown all the same
}

Routine SmallScreen::RequestProc() {
    co_yield ReplyProc();
    title->text = SceneTag();
}

Routine SmallScreen::ReplyProc() {
    for (int frame = 0; frame < replyFrames; frame++)
        co_yield NextFrame;
    if (isServerDown)
        throw std::runtime_error("no reply");
}
