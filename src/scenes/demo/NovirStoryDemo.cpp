#include "scenes/demo/NovirStoryDemo.hpp"

#include "assets/ScreenHolders.hpp"
#include "battle/BattleManager.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/AdvEngineStarterOrigin.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/demo/StoryDemoBackLogManager.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/StoryDemoToBeContinued.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

// Something else may be opening or closing just then.

Routine OpenProc(std::int32_t storyDemoId, Callback callback, bool isIgnoreHideTitle, bool isTutorial, bool leadsOn) {
    const auto close = [](Ref<NovirStoryDemo> demo) -> Routine {
        for (; demo; co_yield NextFrame)
            CloseScene(demo);
    };
    const auto begin = [=](NovirStoryDemo& demo) {
        demo.SetPlayStoryDemo(storyDemoId, isIgnoreHideTitle, isTutorial, leadsOn);
        demo.OnStoryDemoEnd(Bound(&demo, [&demo, close] { SceneRoot::Instance()->StartCoroutine(close(&demo)); }));
    };
    while (!OpenDialog<NovirStoryDemo>(begin, callback))
        co_yield NextFrame;
}

/// What the tale has hushed goes on with the next screen, which may have music of its own: `MainDemoPlay` only leads to
/// it. It goes on earlier when the player is asked something, or when all routines are stopped.
Routine LetMusicGoOnProc() {
    const Finally goOn([general = GeneralRoot::Instance()] {
        if (general)
            general->ResumeBgm();
    });
    const auto isOnTheWay = [] {
        const std::string top = CurrentSceneTag();
        return !ActiveScene() || (ActiveScene()->SceneTag() == MainDemoPlay::TAG &&
                                  (top == MainDemoPlay::TAG || top == NovirStoryDemo::TAG));
    };
    while (isOnTheWay())
        co_yield NextFrame;
}

/// Of a button.
Event* ClickOf(const GameObject& object) {
    if (auto* const button = object.Get<ButtonExpansion>())
        return &button->onClick;
    auto* const ofBattle = object.Get<BattleButtonExpansion>();
    return ofBattle ? &ofBattle->onClick : nullptr;
}

/// As a finger would.
void Press(const GameObject& object) {
    for (const auto& owned : object.Components()) {
        Component* const component = owned.get();
        auto* const clicked = dynamic_cast<PointerClickHandler*>(component);
        if (!clicked)
            continue;
        if (auto* const pressed = dynamic_cast<PointerDownHandler*>(component))
            pressed->OnPointerDown({});
        if (auto* const released = dynamic_cast<PointerUpHandler*>(component))
            released->OnPointerUp({});
        return clicked->OnPointerClick({});
    }
}

}

void StoryFunction::CreateStoryDemo(std::int32_t storyDemoId, Callback callback) {
    const Ref<StoryDemoLoader> loader = ScreenHolders::Instance()->storyDemoLoader;
    loader->AddLoadStoryDemoId(storyDemoId);
    loader->StartLoadStoryDemo(std::move(callback));
}

void StoryFunction::OpenStoryDemo(std::int32_t storyDemoId, Callback callback, bool isIgnoreHideTitle, bool isTutorial,
                                  bool leadsOn) {
    if (storyDemoId < 0)
        return callback();
    SceneRoot::Instance()->StartCoroutine(
        OpenProc(storyDemoId, std::move(callback), isIgnoreHideTitle, isTutorial, leadsOn));
}

void StoryFunction::DisposeStoryDemo() {
    ScreenHolders::Instance()->storyDemoLoader->ReleaseStoryDemoAll();
}

void NovirStoryDemo::SetPlayStoryDemo(std::int32_t storyDemoId, bool newIsIgnoreHideTitle, bool newIsTutorial,
                                      bool newLeadsOn) {
    playStoryDemo = storyDemoId;
    isIgnoreHideTitle = newIsIgnoreHideTitle;
    isTutorial = newIsTutorial;
    leadsOn = newLeadsOn;
    uiObject->SetActive(!isTutorial);
    autoMark->SetActive(false);
    manager->filmFrame->SetActive(false);
    manager->ShowStage(false);
    const bool isLogOnBackKey = TutorialFunction::GetState() == TutorialFunction::State::FinishedAll && !isTutorial;
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(
        TAG, isLogOnBackKey ? Callback(Bound(this, [this] { OnBackLog(); })) : Callback(Free([] {})));
}

void NovirStoryDemo::SetAutoMessage(float messageSpeed) {
    if (messageSpeed <= 0)
        return;
    Engine().config.isAuto = true;
    Engine().config.autoSpeed = messageSpeed;
}

/// Whoever appears is painted, and places unpacked, before the scene begins.
Routine NovirStoryDemo::Load() {
    const Ref<StoryDemoLoader> loader = ScreenHolders::Instance()->storyDemoLoader;
    isPreLoadingStoryDemo = loader->IsLoadedStoryDemo(playStoryDemo);
    if (!isPreLoadingStoryDemo) {
        loader->AddLoadStoryDemoId(playStoryDemo);
        co_yield loader->Loading();
    }
    manager->starter->LoadEngine(playStoryDemo);
    manager->starter->SetTutorial(isTutorial);
    InitParam();
    if (const auto scenario = ScreenHolders::Instance()->storyDemoHolder->GetAssetScenario(playStoryDemo)) {
        co_yield manager->PaintPeople(scenario->characters);
        co_yield manager->UnpackPlaces(scenario->bgs);
    }
}

void NovirStoryDemo::InitParam() {
    Engine().param = {{"play_bgm", 0},
                      {"window_position_x", 0.0f},
                      {"window_position_y", 0.0f},
                      {"pause_soundplayer", false},
                      {"already_stage", BattleManager::IsExist()},
                      {"enable_auto_order", true},
                      {"story_demo_id", int(playStoryDemo)}};
}

void NovirStoryDemo::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(CoTalk());
}

Routine NovirStoryDemo::CoTalk() {
    if (!isSkip)
        manager->starter->PlayDemo(playStoryDemo);
    while (!isSkip && !Engine().IsEndScenario())
        co_yield NextFrame;
    Engine().EndScenario();
    StopPointing();
    manager->sounds->StopAll();
    RunOnce(onEndCallback);
}

void NovirStoryDemo::Darken(Ref<SceneBase> screen, bool isRead) {
    if (std::exchange(isPointing, true)) // it stays dark from one to the next
        LeaveExplained();
    SetSceneType(SceneType::Flow);
    explained = screen == this ? nullptr : screen;
    if (explained)
        explained->SceneActive(true, true);
    const Ref<UIMenuMask> mask = GeneralRoot::Instance()->UiTutorial();
    mask->Show();
    LiftOverMask(mask->front->order + 1, isRead);
}

void NovirStoryDemo::PointAt(GameObject& object, const GameObject& place, bool isArrow, UIMenuMask::Hole hole) {
    Darken(object.GetInParent<SceneBase>(), !isArrow);
    const Ref<UIMenuMask> mask = GeneralRoot::Instance()->UiTutorial();
    mask->Setting(place.GetTransform());
    const bool isSized = hole.size.x > 0 && hole.size.y > 0;
    if (Event* const click = isSized || &place != &object ? nullptr : ClickOf(object)) {
        mask->UpdateMask(isArrow);
        click->Add(Bound(this, [this] { GoOnFromPointing(); }));
    } else {
        if (!isSized)
            hole.size = place.GetTransform().Size();
        mask->OpenHole(hole, isArrow, Bound(this, [this, tapped = Ref<GameObject>(&object)] {
                           if (tapped)
                               Press(*tapped);
                           GoOnFromPointing();
                       }));
    }
}

void NovirStoryDemo::GoOnFromPointing() {
    if (isPointing)
        Engine().GoOn();
    StopPointing();
}

void NovirStoryDemo::StopPointing() {
    if (!std::exchange(isPointing, false))
        return;
    GeneralRoot::Instance()->UiTutorial()->Hide();
    SetSceneType(SceneType::Standalone);
    LeaveExplained();
}

void NovirStoryDemo::LeaveExplained() {
    GeneralRoot::Instance()->UiTutorial()->EndMask();
    LiftOverMask(0, true);
    if (explained)
        explained->SceneActive(false, true);
}

/// What is said, and its buttons. Where the player reads on, also what takes his taps.
void NovirStoryDemo::LiftOverMask(int order, bool isRead) {
    std::vector<GameObject*> lifted{&manager->windowController->GetGameObject(), uiObject.Get()};
    if (isRead)
        lifted.push_back(&page->GetGameObject());
    for (GameObject* const object : lifted) {
        Canvas* const canvas = object->Get<Canvas>();
        (canvas ? *canvas : object->Add<Canvas>()).order = order;
    }
}

/// A film leaves only the way out, and the closing card can be held.
void NovirStoryDemo::SceneUpdate() {
    const bool isFilm = manager->filmFrame->Active();
    for (const Ref<ButtonExpansion>& button : {autoButton, backLogButton})
        button->GetGameObject().SetActive(!isFilm);
    const auto* const card = manager->graphics->Find<StoryDemoToBeContinued>("ToBeContinued");
    page->image->raycastTarget = !(card && card->IsPlaying());
}

void NovirStoryDemo::OnAuto() {
    Engine().config.isAuto = !Engine().config.isAuto;
    autoMark->SetActive(Engine().config.isAuto);
}

void NovirStoryDemo::OnBackLog() {
    if (backLogManager->IsBackLog())
        CloseBackLog();
    else if (IsUsable() && backLogButton->GetGameObject().ActiveInHierarchy() && !isPointing)
        OpenBackLog();
}

/// Over a blurred picture of the scene, without what is being said.
void NovirStoryDemo::OpenBackLog() {
    ShowInterface(false);
    const Ref<FinalCamera> cover = GeneralRoot::Instance()->GetFinalCamera();
    backLogManager->GetGameObject().Get<Canvas>()->order = CanvasOrder() + 2;
    cover->SetUp(CanvasOrder() + 1);
    cover->PlayMenuFadein(false, {});
    backLogManager->Open(Engine().BackLog());
}

void NovirStoryDemo::CloseBackLog() {
    if (!backLogManager->IsBackLog())
        return;
    backLogManager->Close();
    StartCoroutine(UncoverProc());
    ShowInterface(true);
}

/// "Skip" lies below the button that closes the log: the second of two quick taps must not reach it.
Routine NovirStoryDemo::UncoverProc() {
    const InputHold hold;
    Answer uncovered;
    GeneralRoot::Instance()->GetFinalCamera()->PlayMenuFadeOut(false, uncovered.Hand());
    co_yield uncovered;
}

/// Nothing goes on without it.
void NovirStoryDemo::ShowInterface(bool isShown) {
    uiObject->SetActive(isShown);
    manager->starter->windowPlace->SetActive(isShown);
    Engine().isInterrupted = !isShown;
}

/// The screen below would flash up on the way to the next one.
Routine NovirStoryDemo::ChangeSceneCheckProc() {
    if (!leadsOn)
        co_return;
    const Ref<UIFade> cover = GeneralRoot::Instance()->GetUIFade();
    cover->PlayFadeIn();
    while (cover->GetPanelState() != UIPanel::PanelState::Wait)
        co_yield NextFrame;
}

void NovirStoryDemo::DoneEnd() {
    SceneBase::DoneEnd();
    if (isIgnoreHideTitle)
        GeneralRoot::Instance()->GetUISceneTitle()->Show();
}

void NovirStoryDemo::Dispose() {
    Engine().EndScenario(); // it may have been closed from outside
    CloseBackLog();
    StopPointing();
    manager->sounds->StopAll();
    manager->place->stage->Dispose();
    if (manager->IsSet("pause_soundplayer"))
        SceneRoot::Instance()->StartCoroutine(LetMusicGoOnProc());
    if (!isPreLoadingStoryDemo)
        StoryFunction::DisposeStoryDemo();
    SceneBase::Dispose();
}
