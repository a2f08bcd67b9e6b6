#pragma once

#include "graphics/stage/DemoProductionManager.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Shows a short film of the story, and goes on by itself when it is over. `StoryFunction::PlayProduction` opens it.
class DemoProduction : public SceneBase {
public:
    static constexpr const char* TAG = "DemoProduction";

    Ref<DemoProductionManager> manager;
    Ref<ButtonExpansion> skipButton;
    FIELDS_OF(SceneBase, manager, skipButton)
    OPERATIONS(OnSkip)

    /// In the opener's onLoad.
    void Setup(std::int32_t demoId, Callback onFinish, bool enableSkipButton);

    Routine Load() override;
    void Dispose() override;

    void OnSkip();

protected:
    void DoneStart() override;

private:
    Routine LeaveProc();

    std::int32_t demoId = -1;
    Callback transitionOnSceneTerminate;
    bool isEnableSkipButton = false;
};
