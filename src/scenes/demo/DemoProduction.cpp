#include "scenes/demo/DemoProduction.hpp"

#include "rules/story/StoryFunction.hpp"
#include "scenes/startup/BlankScene.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

Routine PlayProductionProc(std::int32_t demoId, Callback then) {
    return GoTo<DemoProduction>([=](DemoProduction& film) { film.Setup(demoId, then, true); }, DemoProduction::TAG,
                                SceneChangeProductionType::Fade);
}

}

void StoryFunction::PlayProduction(std::int32_t demoId, Callback then) {
    if (demoId < 0)
        return then();
    SceneRoot::Instance()->StartCoroutine(PlayProductionProc(demoId, std::move(then)));
}

void DemoProduction::Setup(std::int32_t newDemoId, Callback onFinish, bool enableSkipButton) {
    demoId = newDemoId;
    transitionOnSceneTerminate = std::move(onFinish);
    isEnableSkipButton = enableSkipButton;
}

/// It runs as soon as it is seen.
Routine DemoProduction::Load() {
    skipButton->GetGameObject().SetActive(false);
    co_yield manager->Loading(demoId);
    manager->PlayProduction(Bound(this, [this] { StartCoroutine(LeaveProc()); }));
}

void DemoProduction::DoneStart() {
    SceneBase::DoneStart();
    if (!isEnableSkipButton || !manager->isPlaying())
        return;
    skipButton->GetGameObject().SetActive(true);
    SetBack(Bound(this, [this] { OnSkip(); }));
    GeneralRoot::Instance()->GetUIBackButton()->SetForceDisplay(false); // only the key does it
}

void DemoProduction::OnSkip() {
    skipButton->GetGameObject().SetActive(false);
    manager->EndProduction(true);
}

/// A film may end before the screen is there.
Routine DemoProduction::LeaveProc() {
    while (!BlankScene::GoThrough(transitionOnSceneTerminate))
        co_yield NextFrame;
}

void DemoProduction::Dispose() {
    manager->Dispose();
    transitionOnSceneTerminate = {};
    SceneBase::Dispose();
}
