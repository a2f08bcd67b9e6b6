#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/Claim.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

bool SceneRoot::ChangeInstantScene(const std::string& sceneTag, Callback onLoad, Callback onFinish,
                                   SceneChangeProductionType type) {
    return ChangeScene(
        {.sceneTag = sceneTag, .onLoad = std::move(onLoad), .onFinish = std::move(onFinish), .type = type});
}

bool SceneRoot::ChangeScene(const ChangeRequest& request) {
    if (!MayStart(request))
        return false;
    StartCoroutine(ChangeProc(request));
    return true;
}

/// Tested before anything is touched: tags also come from the server, and an unknown one must not end the old scene.
bool SceneRoot::MayStart(const ChangeRequest& request) const {
    if (!Application::Current().GetScenes().HasFile(request.sceneTag)) {
        Log("scene", "unknown: " + request.sceneTag);
        return false;
    }
    // A leave check may open dialogs, but a second change would run beside the one that asks.
    return !IsChange() && (request.isAdditive || leaveChecks == 0);
}

Routine SceneRoot::ChangeProc(ChangeRequest request) {
    constexpr Seconds INPUT_PAUSE{0.1f};
    const InputHold hold;
    Claim change(changes);
    const bool isReentry = !request.isAdditive && activeScene && activeScene->SceneTag() == request.sceneTag;

    if (activeScene && !request.isAdditive) {
        const Ref<SceneBase> asked = activeScene;
        if (request.sceneTag != EmptyScene::TAG) {
            change.Drop();
            co_yield LeaveCheckProc(asked);
            if (asked && !asked->IsChangeSceneEnable())
                co_return;
            while (IsChange())
                co_yield NextFrame; // something that was opened during the check
            change.Take();
        }
        co_yield EndSceneProc(asked);
    }
    if (request.type == SceneChangeProductionType::Fade)
        co_yield GeneralRoot::Instance()->fade->PlayFadeIn();

    if (isReentry && request.sceneTag != EmptyScene::TAG) {
        co_yield ActivateSceneProc({.sceneTag = EmptyScene::TAG}); // so that the scene is loaded afresh
        co_yield StartSceneProc({.sceneTag = EmptyScene::TAG});
    }
    co_yield ActivateSceneProc(request);
    change.Drop();
    co_yield StartSceneProc(request);
    co_yield INPUT_PAUSE;
}

Routine SceneRoot::LeaveCheckProc(Ref<SceneBase> scene) {
    const Claim leaveCheck(leaveChecks);
    scene->ViewActive(false, true);
    co_yield NextFrame;
    co_yield scene->ChangeSceneCheckProc();
    if (scene && !scene->IsChangeSceneEnable())
        scene->ViewActive(true, true);
}

Routine SceneRoot::EndSceneProc(Ref<SceneBase> scene) {
    Answer ended;
    scene->EndScene(ended.Hand());
    co_yield ended;
}

/// Takes the old scene away, and makes the new one the active or the top one. It is not shown yet.
Routine SceneRoot::ActivateSceneProc(ChangeRequest request) {
    const Finally neverShown([this, sceneTag = request.sceneTag] {
        const Ref<SceneBase> loaded = FindLoaded(sceneTag);
        if (loaded && !loaded->IsPool() && !IsShown(loaded))
            Dispose(loaded, true, false);
    });
    co_yield LoadSceneProc(request.sceneTag, false);
    if (activeScene && !request.isAdditive) {
        if (activeScene->SceneTag() == request.sceneTag)
            LeaveScene(activeScene, true); // the empty scene, entered again: it stays loaded
        else
            Dispose(activeScene, false, true);
        activeScene = nullptr;
    }
    co_yield UnloadSceneProc();

    while (closingSceneTag == request.sceneTag)
        co_yield NextFrame;
    co_yield LoadSceneProc(request.sceneTag, false); // again, for it may have been closed or disposed meanwhile

    const Ref<SceneBase> scene = FindLoaded(request.sceneTag);
    PutInFront(request, scene);
    Guard("SetUpScene", [&] { scene->SetUpScene(); });
    request.onLoad();
}

Routine SceneRoot::StartSceneProc(ChangeRequest request) {
    const Ref<SceneBase> scene = FindLoaded(request.sceneTag);
    co_yield NextFrame;

    Answer loaded;
    Guard("BeforeLoad", [&] { scene->BeforeLoad(loaded.Hand()); });
    co_yield loaded;
    if (request.type == SceneChangeProductionType::Fade)
        co_yield GeneralRoot::Instance()->fade->PlayFadeOut();

    if (IsShown(scene)) {
        Answer started;
        Guard("StartScene", [&] { scene->StartScene(started.Hand()); });
        co_yield started;
    }
    request.onFinish();
}

void SceneRoot::PutInFront(const ChangeRequest& request, const Ref<SceneBase>& scene) {
    scene->SetEnabled(true);
    scene->SetDisplay(true);
    if (request.isAdditive) {
        // Over the input blocker too: a change holds it while its leave check asks the player something.
        scene->SetCanvasOrder(std::max(TopOrder(), GeneralRoot::Instance()->ray->Order()) + 1);
        piledSceneList.push_back(scene);
        additiveSceneEventList[request.sceneTag].emplace_back(request.closeReady, request.closeFinish);
    } else {
        scene->SetCanvasOrder(0);
        activeScene = scene;
    }
    ShowPile();
}
