#pragma once

#include "scenes/demo/StoryDemoManager.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

class StoryDemoBackLogManager;

/// Tells a scene of the story, over whatever is open.
class NovirStoryDemo : public SceneBase {
public:
    static constexpr const char* TAG = "NovirStoryDemo";

    Ref<StoryDemoManager> manager;
    Ref<ButtonExpansion> page; // all of the screen
    Ref<GameObject> uiObject;  // holds the buttons
    Ref<ButtonExpansion> skipButton, autoButton, backLogButton;
    Ref<GameObject> autoMark; // lit while the scene goes on by itself
    Ref<StoryDemoBackLogManager> backLogManager;
    FIELDS_OF(SceneBase, manager, page, uiObject, skipButton, autoButton, backLogButton, autoMark, backLogManager)
    OPERATIONS(OnTap, OnSkip, OnAuto, OnBackLog)

    /// From the opener. A lesson has no buttons: the player reads all of it. One that leads on ends in the dark.
    void SetPlayStoryDemo(std::int32_t storyDemoId, bool isIgnoreHideTitle, bool isTutorial, bool leadsOn = false);
    void OnStoryDemoEnd(Callback callback) { onEndCallback = std::move(callback); }
    /// Goes on by itself, so many times as fast as usual.
    void SetAutoMessage(float messageSpeed);

    void OnTap() { Engine().Tap(); }
    /// Ends the scene at once, also one that hasn't begun yet.
    void OnSkip() { isSkip = true; }
    void OnAuto();
    /// Opens what was said, or closes it.
    void OnBackLog();

    /// Shows a screen below, but dark. Whoever doesn't have to use it reads on as ever.
    void Darken(Ref<SceneBase> screen, bool isRead);
    /// Leaves something of it free until the player has tapped it. Without an arrow he only looks at it. A button is
    /// lifted over the dark. All else is seen through a hole as large as its place, unless it has a size; so is a
    /// button with a size, or with a place that isn't its own.
    void PointAt(GameObject& object, const GameObject& place, bool isArrow, UIMenuMask::Hole hole);
    void StopPointing();

    AdvEngine& Engine() const { return *manager->engine; }
    Routine Load() override;
    void SceneUpdate() override;
    Routine ChangeSceneCheckProc() override;
    void Dispose() override;

protected:
    void DoneStart() override;
    void DoneEnd() override;

private:
    void InitParam();
    void OpenBackLog();
    void CloseBackLog();
    Routine UncoverProc();
    void ShowInterface(bool isShown);
    void LiftOverMask(int order, bool isRead);
    void GoOnFromPointing();
    void LeaveExplained();
    Routine CoTalk();

    std::int32_t playStoryDemo = 0;
    bool isIgnoreHideTitle = false, isTutorial = false, leadsOn = false, isSkip = false, isPointing = false;
    bool isPreLoadingStoryDemo = true; // somebody else has loaded it, and lets go of it
    Ref<SceneBase> explained;          // what it points into
    Callback onEndCallback;
};
