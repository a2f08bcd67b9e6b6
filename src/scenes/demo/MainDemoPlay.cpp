#include "scenes/demo/MainDemoPlay.hpp"

#include "rules/story/StoryFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

Routine PlayProc(std::int32_t storyDemoId, Callback onFinish) {
    return GoTo<MainDemoPlay>([=](MainDemoPlay& screen) { screen.Setting(storyDemoId, onFinish); });
}

}

void MainDemoPlay::Play(std::int32_t storyDemoId, Callback onFinish) {
    if (storyDemoId < 0)
        return onFinish();
    SceneRoot::Instance()->StartCoroutine(PlayProc(storyDemoId, std::move(onFinish)));
}

void MainDemoPlay::Setting(std::int32_t newStoryDemoId, Callback newOnFinish) {
    storyDemoId = newStoryDemoId;
    onFinish = std::move(newOnFinish);
}

Routine MainDemoPlay::Load() {
    GeneralRoot::Instance()->GetUISceneTitle()->Hide();
    GeneralRoot::Instance()->GetUIBackButton()->ClearEvent();
    Answer created;
    StoryFunction::CreateStoryDemo(storyDemoId, created.Hand());
    co_yield created;
}

void MainDemoPlay::DoneStart() {
    SceneBase::DoneStart();
    StoryFunction::OpenStoryDemo(storyDemoId, onFinish);
}

void MainDemoPlay::Dispose() {
    StoryFunction::DisposeStoryDemo();
    SceneBase::Dispose();
}
