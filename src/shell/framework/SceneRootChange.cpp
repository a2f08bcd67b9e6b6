#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Claim.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Unpacking.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/util/Define.hpp"
#include "shell/widgets/IconScrollList.hpp"

#include <algorithm>

namespace {

/// The change before has left it dark for this one.
bool IsDark() {
    return GeneralRoot::Instance()->GetUIFade()->IsCovering();
}

/// The picture of a battle would cut hard, and home's figure comes out of the dark as a whole.
bool WantsCover(const Ref<SceneBase>& left, const std::string& nextTag) {
    return (left && left->sceneType == SceneType::Battle) || nextTag == Define::homeSceneTag;
}

/// Long lists come into being over several frames.
Routine MakeListsProc(Ref<SceneBase> scene) {
    const auto isBeingMade = [](const IconScrollList* list) {
        return list->IsActiveAndEnabled() && !list->IconBaseList().empty() &&
               int(list->IconBaseList().size()) < list->instantateItemCount;
    };
    while (scene && std::ranges::any_of(scene->GetGameObject().GetInChildren<IconScrollList>(), isBeingMade))
        co_yield NextFrame;
}

/// Until workers have unpacked what the screen and the ground below it show: else it would come with empty frames.
Routine UnpackProc(Ref<SceneBase> scene) {
    const Ref<UIPanel> ground = GeneralRoot::Instance()->UIBackground();
    while (scene && (IsUnpacking(scene->GetGameObject()) || IsUnpacking(ground->GetGameObject())))
        co_yield NextFrame;
}

}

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
    if (request.isAdditive && IsActive(request.sceneTag)) {
        Log("scene", request.sceneTag + " can't lie over itself");
        return false;
    }
    // A change that waits for the player's leave lets dialogs open, but no second change beside it.
    return request.isAdditive ? !IsChange() : !IsChangeComing();
}

Routine SceneRoot::ChangeProc(ChangeRequest request) {
    constexpr Seconds INPUT_PAUSE{0.1f};
    if (!request.isAdditive && (IsDark() || WantsCover(activeScene, request.sceneTag)))
        request.type = SceneChangeProductionType::Fade;
    InputHold hold;
    Claim change(changes);
    const bool isReturn = WayBack::Instance()->IsReturn();
    const bool isReentry = !request.isAdditive && activeScene && activeScene->SceneTag() == request.sceneTag;
    if (!request.isAdditive) {
        beforeSceneTag = activeScene ? activeScene->SceneTag() : beforeSceneTag;
        nextSceneTag = request.sceneTag;
    }

    if (activeScene && !request.isAdditive) {
        const Ref<SceneBase> asked = activeScene;
        if (request.sceneTag != EmptyScene::TAG) {
            const Claim pending(pendingChanges);
            change.Drop();
            while (closeChecks > 0)
                co_yield NextFrame;
            co_yield StopInputProc(asked);
            hold.CoverUpTo(*asked);
            co_yield LeaveCheckProc(asked);
            hold.CoverAll();
            if (asked && !asked->IsChangeSceneEnable())
                co_return;
            while (IsChange())
                co_yield NextFrame; // something that was opened during the check
            change.Take();
        }
        if (asked)
            WayBack::Instance()->Leave(*asked);
        co_yield EndSceneProc(asked);
    }
    co_yield CoverProc(request);

    if (isReentry && request.sceneTag != EmptyScene::TAG) {
        co_yield ActivateSceneProc({.sceneTag = EmptyScene::TAG}); // so that the scene is loaded afresh
        co_yield StartSceneProc({.sceneTag = EmptyScene::TAG});
        nextSceneTag = EmptyScene::TAG;
    }
    const bool isActivated = co_yield ActivateSceneProc(request);
    change.Drop();
    if (isActivated && activeScene && !request.isAdditive)
        WayBack::Instance()->Reach(*activeScene, !request.onLoad, isReturn);
    if (isActivated)
        co_yield StartSceneProc(request);
    else
        co_yield ReturnProc(request);
    if (const Ref<UIBackButton> back = GeneralRoot::Instance()->GetUIBackButton(); !back->HasEvent())
        back->SetForceDisplay(false); // there is no way back from here
    co_yield INPUT_PAUSE;
}

/// The new scene could not be loaded. The player goes on where he was.
Routine SceneRoot::ReturnProc(ChangeRequest request) {
    request.pattern = FadePattern::Default; // nobody else would uncover it
    co_yield UncoverProc(request);
    if (!activeScene || request.isAdditive)
        co_return;
    nextSceneTag = activeScene->SceneTag();
    Answer started;
    activeScene->StartScene(started.Hand());
    co_yield started;
}

Routine SceneRoot::StopInputProc(Ref<SceneBase> scene) {
    scene->ViewActive(false, true);
    co_yield NextFrame;
}

Routine SceneRoot::LeaveCheckProc(Ref<SceneBase> scene) {
    co_yield scene->ChangeSceneCheckProc();
    if (scene && !scene->IsChangeSceneEnable())
        scene->ViewActive(true, true);
}

Routine SceneRoot::EndSceneProc(Ref<SceneBase> scene) {
    co_yield GeneralRoot::Instance()->UIFooter()->LeaveProc(scene);
    Answer ended;
    Guard("EndScene", [&] { scene->EndScene(ended.Hand()); });
    ShowPile(); // what it lay over comes while it goes
    co_yield ended;
}

Routine SceneRoot::CoverProc(ChangeRequest request) {
    if (request.type == SceneChangeProductionType::None)
        co_return;
    const Ref<UIFade> fade = GeneralRoot::Instance()->GetUIFade();
    if (request.pattern == FadePattern::OutOnly)
        fade->ReadyToFadeout();
    else
        fade->PlayFadeIn();
    while (fade->GetPanelState() != UIPanel::PanelState::Wait)
        co_yield NextFrame;
}

Routine SceneRoot::UncoverProc(ChangeRequest request) {
    if (request.type == SceneChangeProductionType::None || request.pattern == FadePattern::Stays)
        co_return;
    const Ref<UIFade> fade = GeneralRoot::Instance()->GetUIFade();
    if (request.pattern == FadePattern::InOnly)
        fade->ForceHide();
    else
        fade->PlayFadeOut();
    while (fade->GetPanelState() != UIPanel::PanelState::Wait)
        co_yield NextFrame;
    fade->SetFadeParam(UIFade::colorBlack, UIFade::defaultTime);
}

/// Takes the old scene away, and makes the new one the active or the top one. It is not shown yet.
Routine SceneRoot::ActivateSceneProc(ChangeRequest request) {
    const Finally neverShown([this, sceneTag = request.sceneTag] {
        const Ref<SceneBase> loaded = loadedScenes.Find(sceneTag);
        if (loaded && !loaded->IsPool() && !IsShown(loaded))
            Dispose(loaded, true, false);
    });
    const bool isLoaded = co_yield LoadSceneProc(request.sceneTag, false);
    if (!isLoaded)
        throw std::runtime_error("can't change to " + request.sceneTag);
    if (activeScene && !request.isAdditive) {
        if (activeScene->SceneTag() == request.sceneTag)
            LeaveScene(activeScene, true); // the empty scene, entered again: it stays loaded
        else
            Dispose(activeScene, false, true);
        activeScene = nullptr;
    }
    if (request.sceneTag == Define::homeSceneTag)
        ForgetMenus();
    if (!request.isAdditive && IsPiled(request.sceneTag))
        TakeOffPile(loadedScenes.Find(request.sceneTag)); // it comes back as the active one
    co_yield SaveProc();
    co_yield loadedScenes.UnloadProc();

    while (IsCloseSceneNow() && closingSceneTags.contains(request.sceneTag))
        co_yield NextFrame;
    co_yield LoadSceneProc(request.sceneTag, false); // again, for it may have been closed or disposed meanwhile

    if (request.isAdditive && request.onLoad.IsOrphaned())
        co_return; // nobody is left who would fill it in
    const Ref<SceneBase> scene = loadedScenes.Find(request.sceneTag);
    PutInFront(request, scene);
    const SceneType typeBefore = scene->sceneType; // its set-up may change it
    Guard(HookName{scene->GetType(), "SetUpScene"}, [&] { scene->SetUpScene(); });
    request.onLoad();
    if (!scene)
        co_return; // onLoad sent it away
    if (!request.isAdditive) {
        ChangeBg(*scene);
        GeneralRoot::Instance()->PlayBgm(static_cast<BgmState>(scene->bgmState));
    }
    const Ref<SceneBase> front = FrontScreen(); // a screen of the pile may cover the new active one
    if (!request.isAdditive && typeBefore != SceneType::Dialog && typeBefore != SceneType::Flow)
        SetMenuParts(front, !(front == scene));
    if (request.type != SceneChangeProductionType::None && !scene->HasInAnimation())
        scene->ViewActive(true, false); // comes into sight as the cover goes
}

/// What they leave for each other, and the lists that keep the player's place.
void SceneRoot::ForgetMenus() {
    DisposeByForce(LeftAtHomeSceneTags);
    NvTmpData::Instance()->Clear();
    changeSceneData = {};
}

Routine SceneRoot::SaveProc() {
    Answer saved;
    Saves().Save(saved.Hand());
    co_yield saved;
}

Routine SceneRoot::StartSceneProc(ChangeRequest request) {
    constexpr Seconds FADE_IN{0.3f};
    const Ref<SceneBase> scene = loadedScenes.Find(request.sceneTag);
    co_yield NextFrame;

    if (IsShown(scene)) {
        const WaitingSign sign(scene);
        co_yield MakeListsProc(scene);
        Answer loaded;
        Guard(HookName{scene->GetType(), "BeforeLoad"}, [&] { scene->BeforeLoad(loaded.Hand()); });
        co_yield AnswerProc(loaded, scene);
        co_yield UnpackProc(scene);
    }
    const bool coversOthers = request.isAdditive && IsShown(scene) && scene->CoversOthers();
    if (coversOthers)
        SetMenuParts(FrontScreen(), true); // until now they were those of the screen below
    const bool comesFromDark = coversOthers && IsDark();
    if (!comesFromDark && (request.isAdditive || IsShown(scene))) // else the change that has taken its place does it
        co_yield UncoverProc(request);

    if (IsShown(scene)) {
        Answer started;
        Guard(HookName{scene->GetType(), "StartScene"}, [&] { scene->StartScene(started.Hand()); });
        ShowPile(); // what it lies over goes while it comes
        co_yield AnswerProc(started, scene);
    }
    if (comesFromDark) { // once it hides what lies below it: a told scene's place fades in
        co_yield FADE_IN;
        request.type = SceneChangeProductionType::Fade;
        co_yield UncoverProc(request);
    }
    request.onFinish();
}

/// Waits no longer than the scene is shown: a request that it has sent may be answered late, or never.
Routine SceneRoot::AnswerProc(Answer answer, Ref<SceneBase> scene) {
    while (answer.KeepWaiting() && IsShown(scene))
        co_yield NextFrame;
}

void SceneRoot::PutInFront(const ChangeRequest& request, const Ref<SceneBase>& scene) {
    scene->SetDisplay(true);
    scene->SceneActive(true, false);
    if (request.isAdditive) {
        // Over the input blocker too: a change holds it while its leave check asks the player something. The new scene
        // may ask before it is uncovered, and it may wait for a request whose error dialog was there before.
        // A full screen lies over the dark that somebody holds, too, wherever the last dialog has left it.
        const Ref<UIFade> fade = GeneralRoot::Instance()->GetUIFade();
        const Ref<UIDialogFade> backdrop = GeneralRoot::Instance()->UIBackgroundPanel();
        const bool isQuestion = scene->sceneType == SceneType::Dialog;
        const bool isOverCover = isQuestion && (fade->Display() || request.sceneTag == CommonDialog::ERROR_TAG);
        const bool isOverDark = scene->CoversOthers() && backdrop->Display();
        const int cover = isOverCover  ? fade->GetGameObject().Get<Canvas>()->order
                          : isOverDark ? backdrop->GetGameObject().Get<Canvas>()->order
                                       : 0;
        scene->SetCanvasOrder(std::max({TopOrder(), GeneralRoot::Instance()->GetUIRay()->Order(), cover}) +
                              CanvasOrder::NEXT_SCENE);
        piledSceneList.push_back(scene);
        additiveSceneEventList[request.sceneTag].push_back({request.closeReady, request.closeFinish});
    } else {
        scene->SetCanvasOrder(0);
        activeScene = scene;
    }
    ShowPile();
}
