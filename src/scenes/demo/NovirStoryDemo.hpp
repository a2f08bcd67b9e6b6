#pragma once

#include "assets/holders/StoryDemoHolder.hpp"
#include "scenes/demo/RunningText.hpp"
#include "scenes/demo/StoryDemoManager.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Tells a scene of the story.
class NovirStoryDemo : public DialogBase {
public:
    static constexpr const char* TAG = "NovirStoryDemo";

    Ref<StoryDemoManager> manager;
    Ref<GameObject> nameplate, more, backLog;
    Ref<TextExpansion> nameText, logText;
    Ref<RunningText> running;
    FIELDS_OF(DialogBase, manager, nameplate, more, backLog, nameText, logText, running)
    OPERATIONS(OnTap, OnAuto, OnBackLog)

    /// From the opener.
    void SetPlayStoryDemo(const StoryDemoMasterData& master, const StoryDemoScenarioData& scene);
    void OnTap();
    void OnAuto() { Engine().config.isAuto = !Engine().config.isAuto; }
    void OnBackLog();

    AdvEngine& Engine() const { return *manager->engine; }
    void SceneUpdate() override;
    void Dispose() override;

protected:
    void DoneStart() override;

private:
    Routine TellProc();
    void BeginText();
    void AimPlaceCamera();

    std::string speaker;
    float time = 0;
};
