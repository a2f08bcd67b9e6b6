#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

#include <string>
#include <vector>

enum class SceneType { Menu, Dialog, Info, Battle, Standalone, Etc, BackButtonOnly, Loading, Flow, Home };

/// Wait: shown, and waiting for the player.
enum class SceneState { Done, Wait, In, Out };

/// A screen, dialog or flow. SceneRoot opens and closes it, always in this order: SetUpScene, BeforeLoad, StartScene
/// with the in-animation, DoneStart; then EndScene with the out-animation, DoneEnd, Dispose.
class SceneBase : public Component {
public:
    Ref<GameObject> sceneObject;
    SceneType sceneType = SceneType::Menu;
    Maybe<AnimationContller> animationContller;
    FIELDS(sceneObject, sceneType, animationContller)

    void MadeUp();
    void Initialize(const std::string& tag, bool isPooled);
    const std::string& SceneTag() const { return sceneTag; }
    bool IsPool() const { return isPool; }
    SceneState GetSceneState() const { return sceneState; }

    /// Dialogs and flows leave what lies under them shown.
    bool CoversOthers() const { return sceneType != SceneType::Dialog && sceneType != SceneType::Flow; }
    int CanvasOrder() const;
    void SetCanvasOrder(int value);
    void SetDisplay(bool value) { sceneObject->SetActive(value); }
    void ViewActive(bool isActive, bool isRayOnly);
    bool IsUsable() const;
    void SceneActive(bool isActive);

    void StartScene(Callback startEvent);
    void EndScene(Callback finishEvent);
    void SkipAnimation() { isAnimationEnable = false; }

    /// The player wants to close the scene: ignored while something else runs.
    virtual void SceneCloseAction();

    /// May ask the player, and says by SetChangeSceneEnable whether the scene may be left.
    virtual Routine ChangeSceneCheckProc() { co_return; }
    bool IsChangeSceneEnable() const { return isChangeSceneEnable; }

    virtual void SetUpScene() {}
    virtual void BeforeLoad(Callback loadEvent);
    virtual void Dispose();

protected:
    /// Requests data before the scene is shown.
    virtual Routine CommonLoadProc() { co_yield NextFrame; }
    virtual void DoneStart();
    virtual void DoneEnd();
    void SetChangeSceneEnable(bool value) { isChangeSceneEnable = value; }
    bool MayClose() const;

private:
    Routine BeforeLoadProc(Callback loadEvent);
    Routine AnimationInProc();
    Routine AnimationOutProc();
    bool HasSceneAnimation() const { return animationContller && isAnimationEnable; }

    std::string sceneTag;
    SceneState sceneState = SceneState::Done;
    bool isPool = false;
    bool isChangeSceneEnable = true;
    bool isAnimationEnable = true;
    Callback onStart;
    Callback onFinish;
};
