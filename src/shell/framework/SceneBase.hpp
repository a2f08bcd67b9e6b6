#pragma once

#include "assets/BgSettingData.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

#include <string>
#include <vector>

class ButtonExpansion;
struct NvChangeSceneData;

/// Says what is around a screen: with Menu header, title, footer and the way back, with BackButtonOnly title and way
/// back, with Info the way back, with Etc the title. Scene files name it by its number.
enum class SceneType { Menu, Dialog, Info, Battle, Standalone, Etc, BackButtonOnly, Loading, Flow, Home };

/// Wait: shown, and waiting for the player.
enum class SceneState { Done, Wait, In, Out };

/// A screen, dialog or flow. SceneRoot opens and closes it, always in this order: SetUpScene, the opener's onLoad,
/// BeforeLoad, StartScene with the in-animation, DoneStart; then EndScene with the out-animation, DoneEnd, Dispose.
/// A pooled scene goes through all of it again at its next visit.
class SceneBase : public Component {
public:
    Ref<GameObject> sceneObject; // everything that is seen
    SceneType sceneType = SceneType::Menu;
    int bgmState = 9; // of BgmState; that of the menus
    BackgroundType bgType = BackgroundType::Main;
    int subBgId = -1;
    bool isUse3DCamera = false;
    bool isUnloadAsset = false; // assets that nobody uses go with it
    Maybe<AnimationContller> animationContller;
    std::vector<std::string> subScenes;
    std::string sceneNameLocalizeId; // of the title banner; none when empty or "-1"
    Vector2 sceneTitleDispOffset;
    std::string backSceneTag; // where the back button leads, unless the screen says it itself (SetBack)
    int menuInSe = 250;       // of SystemSound; only menus are heard when they come
    bool isUseWebView = false;
    bool isForceCommonCheck = false; // checked as a menu is, whatever its type
    bool isNewDayIgnored = false;    // it goes on when a new game day begins
    FIELDS(sceneObject, sceneType, bgmState, bgType, subBgId, isUse3DCamera, isUnloadAsset, animationContller,
           subScenes, sceneNameLocalizeId, sceneTitleDispOffset, backSceneTag, menuInSe, isUseWebView,
           isForceCommonCheck, isNewDayIgnored)

    void MadeUp();
    void Awake() override;
    void Update() override;
    void OnApplicationPause(bool isPaused) override;

    // What SceneRoot calls, and screens extend
    virtual void SetUpScene();
    virtual void Setting([[maybe_unused]] const NvChangeSceneData& data) {}
    /// Requests the screen's data. It must run the callback in the end.
    virtual void BeforeLoad(Callback loadEvent);
    /// What this screen needs before it is shown.
    virtual Routine Load() { co_return; }
    virtual void SceneUpdate() {}
    /// May ask the player, and says by SetChangeSceneEnable whether the scene may be left.
    virtual Routine ChangeSceneCheckProc() { co_return; }
    virtual Routine TutorialProc() { co_return; }
    virtual void SceneActive(bool isActive, bool isAdditube);
    virtual void Dispose();

    void Initialize(const std::string& tag, bool pooled);
    void StartScene(Callback startEvent);
    void EndScene(Callback finishEvent);
    void ViewActive(bool isActive, bool isRayOnly);
    void ForceStop() { GetGameObject().StopRoutinesBelow(); }
    void ForceAnimationDisable() { isAnimationEnable = false; }

    /// The player wants to close the scene: ignored while something else runs. A custom action takes the place of
    /// closing.
    virtual void SceneCloseAction(Callback customAction = {});

    /// What the back button and the back key do while this scene is on top. Without an action they close it.
    void SetBack(Callback action = {});

    // Two of the checks on the way into a menu, for screens that ask the server again. Where one fails, the player is
    // told, and the game returns to the title: whoever waits for the check never goes on.
    Routine VersionCheckProc();
    Routine LoginCheckProc();
    /// The server's game day has changed since the last login check.
    static bool IsLoginCheck(std::int64_t responseTimeStamp);

    // State
    const std::string& SceneTag() const { return sceneTag; }
    bool IsPool() const { return isPool; }
    void SetPool(bool value = true) { isPool = value; }
    SceneState GetSceneState() const { return sceneState; }
    /// It is on top and waits for the player.
    bool IsSceneEnable() const;
    bool IsUsable() const;
    /// It is shown and enabled, nothing else opens or closes, and nothing blocks it.
    bool MayClose() const;
    /// A developer opened it, not a flow of the game.
    bool IsDirectOpen() const { return isDirectOpen; }
    void SetDirectOpen() { isDirectOpen = true; }
    bool IsChangeSceneEnable() const { return isChangeSceneEnable; }
    void SetChangeSceneEnable(bool value) { isChangeSceneEnable = value; }
    bool IsSceneAnimation() const { return animationContller && isAnimationEnable; }
    /// The one that is made up moves nothing.
    bool HasInAnimation() const;
    /// Dialogs and flows leave what lies under them shown.
    bool CoversOthers() const { return sceneType != SceneType::Dialog && sceneType != SceneType::Flow; }

    Canvas& DefalutCanvas() const { return *GetGameObject().Get<Canvas>(); }
    /// Shows, hides and blocks the whole scene.
    CanvasGroup& DefaultGroup() const { return *GetGameObject().Get<CanvasGroup>(); }
    int CanvasOrder() const { return DefalutCanvas().order; }
    void SetCanvasOrder(int value) { DefalutCanvas().order = value; }
    void SetDisplay(bool value) { sceneObject->SetActive(value); }
    void SetSceneType(SceneType value) { sceneType = value; }
    void SetTutorial(bool flag) { isTutorial = flag; }
    bool IsTutorial() const { return isTutorial; }
    void SetupFooter() { isFooterSetup = true; }
    void ReadySceneTitle() { isReadySceneTitle = true; }
    void ReadySceneHeader() { isReadySceneHeader = true; }
    bool IsReadySceneTitleForce() const { return isReadySceneTitleForce; }
    void SetReadySceneTitleForce(bool value) { isReadySceneTitleForce = value; }
    bool IsCheckReturnTitle() const { return isCheckReturnTitle; }
    void SetCheckReturnTitle(bool value) { isCheckReturnTitle = value; }

    /// For the close of this scene, beside those of its opener.
    void SetAdditiveEvent(Callback ready, Callback finish);
    /// Once the words of the language are there.
    void UpdateLocalizeText();
    /// Stops whatever still scrolls.
    void ScrollReset();
    Routine CoWait(float seconds, Callback callback);

protected:
    virtual void FadeinStart();
    virtual void FadeoutStart();
    // The scene has started, or ended, once the base's step has run. An override may call it later.
    virtual void DoneStart();
    virtual void DoneEnd();

    /// What a tap begins. Refused while the screen can't be used, or while what the last one began still runs.
    void Act(Routine routine);

    /// Everything that is checked and loaded before a screen is shown.
    virtual Routine CommonLoadProc();

    std::string sceneAnimationInCommand = "in";
    std::string sceneAnimationOutCommand = "out";

private:
    Routine BeforeLoadProc(Callback loadEvent);
    bool IsChecked() const;
    Routine AppVersionCheck();
    Routine TitleBackProc(std::string messageId);
    Routine AddSubScenes();
    void FinishStart();
    void FinishEnd();
    void PlayAnimation(const std::string& command, const std::string& plainCommand);
    Routine AnimationInProc();
    Routine AnimationOutProc();
    Routine EndProc();
    void TellStoryDemo();
    Routine TellStoryDemoProc();
    bool MayReconnect() const;

    RoutineHandle action;
    std::string sceneTag;
    SceneState sceneState = SceneState::Done;
    std::vector<Ref<ScrollRect>> sceneAllScrollRect;
    int cashPartyIndex = 0; // to see whether the player switched the party here
    bool isPool = false;
    bool isDirectOpen = false;
    bool isChangeSceneEnable = true;
    bool isAnimationEnable = true;
    bool isCheckReturnTitle = true;
    bool isReadySceneTitleForce = false;
    bool isTutorial = false;
    bool isFooterSetup = false;
    bool isReadySceneTitle = false;
    bool isReadySceneHeader = false;
    bool isStartEndAnimation = false;
    bool isDoneLoad = false;
    bool isEndProcRunning = false;
    Callback onStart;
    Callback onFinish;
};
