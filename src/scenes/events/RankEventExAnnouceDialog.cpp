#include "scenes/events/RankEventExAnnouceDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "shell/framework/OpenScenes.hpp"

void RankEventExAnnouceDialog::SetUpScene() {
    SceneBase::SetUpScene();
    ForceAnimationDisable(); // it plays them itself
    animationContller->AddFunctionEvent("enableSkip", Bound(this, [this] { isSkippable = true; }));
    animationContller->AddFunctionEvent("disableSkip", Bound(this, [this] { isSkippable = false; }));
    enemy->Setting(RankEventFunction::GetMainEnemy(UserDataRoot::Instance()->userData->rankEventData.groupId), false);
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
