#pragma once

#include "shell/framework/SceneBase.hpp"

/// A screen on which a scene of the story is told, between two others.
class MainDemoPlay : public SceneBase {
public:
    static constexpr const char* TAG = "MainDemoPlay";

    FIELDS_OF(SceneBase)

    /// Leaves the present screen for it. `onFinish` leads to the next one; at once when there is nothing to tell (-1).
    static void Play(std::int32_t storyDemoId, Callback onFinish);
    void Setting(std::int32_t newStoryDemoId, Callback newOnFinish);

    Routine Load() override;
    void Dispose() override;

protected:
    void DoneStart() override;

private:
    std::int32_t storyDemoId = -1;
    Callback onFinish;
};
