#include "scenes/events/RankEventExAnnouceDialog.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/widgets/ShowPicture.hpp"

namespace {

constexpr const char* PICTURE = "rae_ex";

}

void RankEventExAnnouceDialog::SetUpScene() {
    SceneBase::SetUpScene();
    ForceAnimationDisable(); // it plays them itself
    animationContller->AddFunctionEvent("enableSkip", Bound(this, [this] { isSkippable = true; }));
    animationContller->AddFunctionEvent("disableSkip", Bound(this, [this] { isSkippable = false; }));
}

Routine RankEventExAnnouceDialog::Load() {
    const Ref<PictureHolder> pictures = AssetHolderRoot::Instance()->RankEventHolder;
    Answer loaded;
    pictures->AddAsset(PICTURE, loaded.Hand());
    co_yield loaded;
    ShowPicture(*exImage, pictures->GetAsset(PICTURE));
}

void RankEventExAnnouceDialog::Dispose() {
    AssetHolderRoot::Instance()->RankEventHolder->DisposeAll(true);
    SceneBase::Dispose();
}

void RankEventExAnnouceDialog::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(AnnounceProc());
}

void RankEventExAnnouceDialog::OnTapToSkip() {
    isSkipped = isSkipped || isSkippable;
}

Routine RankEventExAnnouceDialog::AnnounceProc() {
    animationContller->Play("in", true);
    while (animationContller->AnimatorIsPlaying() && !isSkipped)
        co_yield NextFrame;
    if (isSkipped) {
        animationContller->Play("out", true);
        while (animationContller->AnimatorIsPlaying())
            co_yield NextFrame;
    }
    for (;; co_yield NextFrame)
        CloseScene(this); // refused while another one closes
}
