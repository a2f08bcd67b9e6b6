#pragma once

#include "shell/framework/SceneBase.hpp"

/// Fetches the scenes that announce events, one after the other, and takes them as read. Then another screen follows.
class EventNoticeDemoScene : public SceneBase {
public:
    static constexpr const char* TAG = "EventNoticeDemoScene";

    FIELDS_OF(SceneBase)

    /// In the opener's onLoad.
    void Setting(std::vector<std::int32_t> newNoticeDemoIds, std::string newNextSceneTag);

protected:
    void DoneStart() override;

private:
    Routine NoticeProc();
    bool GoOn() const;

    std::vector<std::int32_t> noticeDemoIds;
    std::string nextSceneTag = "Home";
};

/// A screen that a tap or the back key closes.
class EventDemo : public SceneBase {
public:
    static constexpr const char* TAG = "EventDemo";

    Ref<ButtonExpansion> screenButton;
    FIELDS_OF(SceneBase, screenButton)
    OPERATIONS(onScreenButtonPressed)

    void SetUpScene() override;
    void onScreenButtonPressed();
};
