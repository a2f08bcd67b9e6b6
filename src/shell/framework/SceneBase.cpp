#include "shell/framework/SceneBase.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

void SceneBase::MadeUp() {
    // Covers the scenes below, also while this one is still hidden. So its group does not follow the scene's own.
    GameObject& touchArea = sceneObject->AddChild("touchArea");
    touchArea.SetSiblingIndex(0);
    touchArea.GetTransform().Stretch();
    touchArea.Add<Image>();
    touchArea.Add<CanvasGroup>().ignoreParentGroups = true;

    if (animationContller)
        return;
    AnimationContller& made = sceneObject->AddChild("animationContller").Add<AnimationContller>();
    made.animator = &made.GetGameObject().Add<Animator>();
    made.MadeUp();
    animationContller = &made;
}

void SceneBase::Initialize(const std::string& tag, bool isPooled) {
    sceneTag = tag;
    isPool = isPooled;
}

int SceneBase::CanvasOrder() const {
    return GetGameObject().Get<Canvas>()->order;
}

void SceneBase::SetCanvasOrder(int value) {
    GetGameObject().Get<Canvas>()->order = value;
}

void SceneBase::ViewActive(bool isActive, bool isRayOnly) {
    CanvasGroup& group = *GetGameObject().Get<CanvasGroup>();
    group.blocksRaycasts = isActive;
    if (!isRayOnly)
        group.alpha = isActive ? 1 : 0;
}

bool SceneBase::IsUsable() const {
    const CanvasGroup& group = *GetGameObject().Get<CanvasGroup>();
    return sceneState == SceneState::Wait && group.blocksRaycasts && group.alpha == 1;
}

void SceneBase::SceneActive(bool isActive) {
    SetEnabled(isActive);
    ViewActive(isActive, false);
}

void SceneBase::StartScene(Callback startEvent) {
    onStart = std::move(startEvent);
    sceneState = SceneState::In;
    ViewActive(true, false);
    if (!HasSceneAnimation())
        return DoneStart();
    StartCoroutine(AnimationInProc());
}

void SceneBase::EndScene(Callback finishEvent) {
    onFinish = std::move(finishEvent);
    const bool wasShown = sceneState == SceneState::Wait || sceneState == SceneState::In;
    sceneState = SceneState::Out;
    if (!wasShown || !HasSceneAnimation())
        return DoneEnd();
    StartCoroutine(AnimationOutProc());
}

Routine SceneBase::AnimationInProc() {
    ViewActive(false, true);
    animationContller->Play("in");
    while (sceneState == SceneState::In && animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    if (sceneState != SceneState::In)
        co_return; // ended meanwhile
    ViewActive(true, true);
    DoneStart();
}

Routine SceneBase::AnimationOutProc() {
    ViewActive(false, true);
    animationContller->Play("out");
    while (animationContller->AnimatorIsPlaying())
        co_yield NextFrame;
    DoneEnd();
}

void SceneBase::DoneStart() {
    sceneState = SceneState::Wait;
    RunOnce(onStart);
}

void SceneBase::DoneEnd() {
    sceneState = SceneState::Done;
    RunOnce(onFinish);
}

void SceneBase::BeforeLoad(Callback loadEvent) {
    StartCoroutine(BeforeLoadProc(std::move(loadEvent)));
}

Routine SceneBase::BeforeLoadProc(Callback loadEvent) {
    co_yield CommonLoadProc();
    loadEvent();
}

bool SceneBase::MayClose() const {
    const SceneRoot& root = *SceneRoot::Instance();
    const bool isBusy = root.IsChange() || root.IsOpenSceneNow() || root.IsCloseSceneNow();
    return !isBusy && sceneState == SceneState::Wait && root.CurrentSceneTag() == sceneTag;
}

void SceneBase::SceneCloseAction() {
    const bool isBlocked = GeneralRoot::Instance()->ray->Order() > CanvasOrder();
    if (MayClose() && !isBlocked)
        SceneRoot::Instance()->CloseScene(this);
}

void SceneBase::Dispose() {
    sceneState = SceneState::Done;
    isChangeSceneEnable = true;
    isAnimationEnable = true;
    onStart = {};
    onFinish = {};
    ViewActive(false, false);
    StopAllCoroutines();
}
