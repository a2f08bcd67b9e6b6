#pragma once

#include "shell/chrome/UIPanel.hpp"

#include <string>

/// The tutorial's mask, which leaves one control free. The tutorial goes on when the scene that it waits for is there.
class UIMenuMask : public UIPanel {
public:
    FIELDS_OF(UIPanel)

    bool IsShow() const { return Display(); }
    void Show() { SetDisplay(true); }
    void Hide() { SetDisplay(false); }
    /// What stays free.
    void Setting(Transform& value) { highlight = &value; }

    /// Every scene tells that it has started.
    void OnTriggerSceneDoneStart(const std::string& sceneTag) { startedSceneTag = sceneTag; }
    const std::string& StartedSceneTag() const { return startedSceneTag; }

private:
    Ref<Transform> highlight;
    std::string startedSceneTag;
};
