#include "shell/framework/SceneBase.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/TutorialFunction.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

namespace {

/// What another screen comes to lie over, or leaves, goes and comes in a moment, unless a cover hides it.
void Dissolve(SceneBase& scene, bool isActive) {
    constexpr float TIME = 0.12f;
    if (GeneralRoot::Instance()->GetUIFade()->Display())
        return scene.ViewActive(isActive, false);
    scene.ViewActive(isActive, true);
    CanvasGroup& group = scene.DefaultGroup();
    Tweens& tweens = Application::Current().GetTweens();
    tweens.StopAll(group); // it may still be going
    tweens.Start(ChangeTo(group, group.alpha, isActive ? 1 : 0, TIME));
}

}

void SceneBase::MadeUp() {
    // Covers the scenes below, also while this one is still hidden. So its group does not follow the scene's own.
    GameObject& touchArea = sceneObject->AddChild("touchArea");
    touchArea.SetSiblingIndex(0);
    touchArea.GetTransform().Stretch();
    touchArea.Add<Image>().color.a = 0;
    touchArea.Add<CanvasGroup>().ignoreParentGroups = true;

    if (animationContller)
        return;
    GameObject& holder = sceneObject->AddChild("animationContller");
    AnimationContller& made = holder.Add<AnimationContller>();
    made.animator = &holder.Add<Animator>();
    animationContller = &made;
}

void SceneBase::Awake() {
    if (animationContller)
        animationContller->SetSceneAnimation();
    for (ScrollRect* scrollRect : GetGameObject().GetInChildren<ScrollRect>(true))
        sceneAllScrollRect.push_back(scrollRect);
}

void SceneBase::Update() {
    if (sceneState == SceneState::Wait)
        SceneUpdate();
}

void SceneBase::Initialize(const std::string& tag, bool pooled) {
    sceneTag = tag;
    isPool = pooled;
    isChangeSceneEnable = true;
}

bool SceneBase::HasInAnimation() const {
    return IsSceneAnimation() && animationContller->animator && !animationContller->animator->controllerName.empty();
}

void SceneBase::ViewActive(bool isActive, bool isRayOnly) {
    CanvasGroup& group = DefaultGroup();
    group.blocksRaycasts = isActive;
    if (isRayOnly)
        return;
    Application::Current().GetTweens().StopAll(group);
    group.alpha = isActive ? 1 : 0;
}

bool SceneBase::IsUsable() const {
    const CanvasGroup& group = DefaultGroup();
    return sceneState == SceneState::Wait && group.blocksRaycasts && group.alpha == 1;
}

bool SceneBase::IsSceneEnable() const {
    const SceneRoot& root = *SceneRoot::Instance();
    return sceneState == SceneState::Wait && root.CurrentSceneTag() == sceneTag && !root.IsChange();
}

void SceneBase::Act(Routine routine) {
    const bool isExplained = sceneState == SceneState::Wait && !SceneRoot::Instance()->IsChange() &&
                             GeneralRoot::Instance()->UiTutorial()->PointsInto(GetGameObject()); // by a told scene
    if ((IsSceneEnable() || isExplained) && !(action && action->KeepWaiting()))
        action = StartCoroutine(std::move(routine));
}

void SceneBase::SetUpScene() {
    sceneAnimationInCommand = "in";
    sceneAnimationOutCommand = "out";
    cashPartyIndex = Player().party.activePartyIndex;
    GeneralRoot::Instance()->Picture()->ResetPowerSavingAsUserSetting();
}

void SceneBase::BeforeLoad(Callback loadEvent) {
    StartCoroutine(BeforeLoadProc(std::move(loadEvent)));
}

Routine SceneBase::BeforeLoadProc(Callback loadEvent) {
    if (!(co_yield Load()))
        co_return; // its fault is logged
    co_yield CommonLoadProc();
    isDoneLoad = true;
    loadEvent();
}

void SceneBase::SceneActive(bool isActive, bool isAdditube) {
    if (isAdditube && sceneState != SceneState::Wait)
        return; // it shows itself when it starts
    SetEnabled(isActive);
    if (isAdditube)
        Dissolve(*this, isActive);
    else if (!isActive)
        ViewActive(isActive, false);
    else if (isPool)
        for (ButtonExpansion* button : GetGameObject().GetInChildren<ButtonExpansion>(true))
            button->ResetAnimation(); // the last visit left them as they were
}

void SceneBase::StartScene(Callback startEvent) {
    onStart = std::move(startEvent);
    sceneState = SceneState::In;
    ViewActive(true, false);
    if (!IsSceneAnimation())
        return FinishStart();
    Guard(HookName{GetType(), "FadeinStart"}, [this] { FadeinStart(); });
    PlayAnimation(sceneAnimationInCommand, "in");
    StartCoroutine(AnimationInProc());
}

/// A plain command plays its variant for going back when the player does that and the scene has one.
void SceneBase::PlayAnimation(const std::string& command, const std::string& plainCommand) {
    const std::string backCommand = "back_" + plainCommand;
    const bool goesBack = command == plainCommand && GeneralRoot::Instance()->GetUIBackButton()->IsBack();
    animationContller->Play(goesBack && animationContller->HasState(backCommand) ? backCommand : command);
}

Routine SceneBase::AnimationInProc() {
    ViewActive(false, true);
    co_yield NextFrame;
    while (sceneState == SceneState::In && animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    if (sceneState != SceneState::In)
        co_return; // ended meanwhile
    ViewActive(true, true);
    FinishStart();
}

/// A screen whose own step fails is shown and closed all the same. One that calls the base's step later starts then.
void SceneBase::FinishStart() {
    const bool isOk = Guard(HookName{GetType(), "DoneStart"}, [this] { DoneStart(); });
    if (!isOk && onStart)
        SceneBase::DoneStart();
}

void SceneBase::FinishEnd() {
    const bool isOk = Guard(HookName{GetType(), "DoneEnd"}, [this] { DoneEnd(); });
    if (!isOk && onFinish && !isEndProcRunning)
        SceneBase::DoneEnd();
}

void SceneBase::EndScene(Callback finishEvent) {
    onFinish = std::move(finishEvent);
    const bool wasShown = sceneState == SceneState::Wait || sceneState == SceneState::In;
    sceneState = SceneState::Out;
    if (!wasShown || !IsSceneAnimation())
        return FinishEnd();
    Guard(HookName{GetType(), "FadeoutStart"}, [this] { FadeoutStart(); });
    if (!isDoneLoad || std::exchange(isStartEndAnimation, true))
        return FinishEnd();
    PlayAnimation(sceneAnimationOutCommand, "out");
    StartCoroutine(AnimationOutProc());
}

Routine SceneBase::AnimationOutProc() {
    ViewActive(false, true);
    co_yield NextFrame;
    while (animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    FinishEnd();
}

void SceneBase::FadeinStart() {
    GeneralRoot& general = *GeneralRoot::Instance();
    if (isReadySceneTitle)
        general.GetUISceneTitle()->Play();
    if (isReadySceneHeader)
        general.UIHeader()->In();
    if (sceneType == SceneType::Menu)
        general.PlaySe(menuInSe);
}

void SceneBase::FadeoutStart() {
    if (isReadySceneHeader && SceneRoot::Instance()->IsWithOutHeader())
        GeneralRoot::Instance()->UIHeader()->Out();
    ScrollReset();
}

void SceneBase::DoneStart() {
    GeneralRoot& general = *GeneralRoot::Instance();
    if (isFooterSetup)
        general.UIFooter()->FooterActive(sceneTag);
    sceneState = SceneState::Wait;
    if (!backSceneTag.empty())
        SetBack(Free([tag = backSceneTag] { TapTo(tag, {}, {}, SceneChangeProductionType::Fade); }));
    general.GetUIBackButton()->ResetBackFlag();
    const Ref<SceneBase> front = SceneRoot::Instance()->FrontScreen(); // which a dialog lies over
    const SceneType around = front ? front->sceneType : sceneType;
    const bool isMenuAround =
        around != SceneType::Battle && around != SceneType::Loading && around != SceneType::Standalone;
    general.GetMissionManager()->ShowCompleteNotice(isMenuAround); // no banner lies over a film
    RunOnce(onStart);
    TellStoryDemo();
}

/// A story demo that waits for this scene goes on, else the tutorial may.
void SceneBase::TellStoryDemo() {
    if (UserDataRoot::Instance()->runState.storyDemoWaitsForScene == sceneTag)
        StartCoroutine(TellStoryDemoProc());
    else
        TutorialFunction::OnTriggerSceneDoneStart(sceneTag);
}

Routine SceneBase::TellStoryDemoProc() {
    constexpr Seconds PAUSE{0.1f};
    const InputHold hold;
    co_yield PAUSE;
    UserDataRoot::Instance()->runState.storyDemoWaitsForScene.clear();
    co_yield PAUSE;
}

void SceneBase::DoneEnd() {
    GeneralRoot::Instance()->GetUISceneTitle()->Dispose(sceneTag);
    StartCoroutine(EndProc());
}

Routine SceneBase::EndProc() {
    isEndProcRunning = true;
    const Finally ended([this] { isEndProcRunning = false; });
    const bool isMenu = sceneType == SceneType::Home || sceneType == SceneType::Menu;
    if (isMenu && UserDataRoot::Instance()->runState.isCommonAssetsReady &&
        !SceneRoot::Instance()->IsForceTitleBack()) {
        const int partyIndex = Player().party.activePartyIndex;
        if (partyIndex != cashPartyIndex)
            co_yield ClientRequest::UpdateMainParty({.partyId = partyIndex});
        co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
    }
    sceneState = SceneState::Done;
    RunOnce(onFinish);
}

void SceneBase::SetBack(Callback action) {
    const Callback close = Bound(this, [this] { SceneCloseAction(); });
    UIBackButton& button = *GeneralRoot::Instance()->GetUIBackButton();
    const bool wasShown = button.Display();
    button.CallSetting(sceneTag, action ? std::move(action) : close);
    if (sceneState == SceneState::Done && CoversOthers() && !(ActiveScene() == this))
        button.SetForceDisplay(wasShown); // it comes with this screen; until then the one below is seen
}

bool SceneBase::MayClose() const {
    const SceneRoot& root = *SceneRoot::Instance();
    const GeneralRoot& general = *GeneralRoot::Instance();
    const bool isBlocked = !sceneObject->Active() || general.GetUILoading()->Display() ||
                           general.UiTutorial()->IsShow() || general.GetUIRay()->Order() > CanvasOrder();
    return IsSceneEnable() && !root.IsOpenSceneNow() && !root.IsCloseSceneNow() && !isBlocked;
}

void SceneBase::SceneCloseAction(Callback customAction) {
    if (!MayClose())
        return;
    if (customAction)
        customAction();
    else
        CloseScene(this);
}

void SceneBase::Dispose() {
    sceneState = SceneState::Done;
    isStartEndAnimation = isReadySceneHeader = isFooterSetup = isReadySceneTitle = isDoneLoad = false;
    isChangeSceneEnable = isCheckReturnTitle = isAnimationEnable = true;
    isTutorial = false;
    onFinish = {};
    onStart = {};
    if (isUnloadAsset)
        SceneRoot::Instance()->UnloadReservation();
    ViewActive(false, false);
    StopAllCoroutines();
}

void SceneBase::SetAdditiveEvent(Callback ready, Callback finish) {
    SceneRoot::Instance()->AddAdditubeSceneEvent(sceneTag, std::move(ready), std::move(finish));
}

void SceneBase::UpdateLocalizeText() {
    for (TextExpansion* text : GetGameObject().GetInChildren<TextExpansion>(true))
        text->UpdateFont(true);
}

void SceneBase::ScrollReset() {
    for (const Ref<ScrollRect>& scrollRect : sceneAllScrollRect)
        if (scrollRect && scrollRect->Enabled()) {
            scrollRect->SetEnabled(false);
            scrollRect->SetEnabled(true);
        }
}

Routine SceneBase::CoWait(float seconds, Callback callback) {
    co_yield Seconds{seconds};
    callback();
}

void SceneBase::OnApplicationPause(bool isPaused) {
    Application::Current().GetDevice().iconBadge = 0;
    if (isPaused && CurrentScene() == this) // once for all scenes
        Saves().Save({});                   // the app may be closed without another word
    if (!isPaused && MayReconnect())
        SceneRoot::Instance()->SuspensionConnect();
}

bool SceneBase::MayReconnect() const {
    const SceneRoot& root = *SceneRoot::Instance();
    const bool isMenu = sceneType == SceneType::Home || sceneType == SceneType::Menu;
    const bool isBusy = root.IsUseWebView() || root.IsOpenErrorDialog() || root.IsSuspensionConnecting() ||
                        GeneralRoot::Instance()->GetUILoading()->isRferring() ||
                        GeneralRoot::Instance()->UiTutorial()->IsShow();
    return isMenu && sceneState == SceneState::Wait && isCheckReturnTitle && !isTutorial && !isBusy &&
           ClientRequest::Instance()->ServerConnection() == ClientRequest::ConnectionStatus::Disconnected;
}
