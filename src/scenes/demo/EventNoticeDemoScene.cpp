#include "scenes/demo/EventNoticeDemoScene.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/home/Home.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

void EventNoticeDemoScene::Setting(std::vector<std::int32_t> newNoticeDemoIds, std::string newNextSceneTag) {
    noticeDemoIds = std::move(newNoticeDemoIds);
    nextSceneTag = std::move(newNextSceneTag);
}

void EventNoticeDemoScene::DoneStart() {
    StartCoroutine(NoticeProc());
    SceneBase::DoneStart();
}

Routine EventNoticeDemoScene::NoticeProc() {
    for (const std::int32_t id : noticeDemoIds) {
        Answer loaded;
        StoryFunction::CreateStoryDemo(id, loaded.Hand());
        co_yield loaded;
        Saves().eventNotice.AddEventNotice(id);
        co_yield Saves().eventNotice.SaveProc();
        StoryFunction::DisposeStoryDemo();
    }
    while (!IsUsable() || !GoOn())
        co_yield NextFrame;
}

/// Home tells what is new, unless the player was there just now.
bool EventNoticeDemoScene::GoOn() const {
    using enum SceneChangeProductionType;
    if (nextSceneTag == Home::TAG && SceneRoot::Instance()->BeforeSceneTag() != Home::TAG)
        return ChangeTo<Home>([](Home& home) { home.Setting(); }, Home::TAG, Fade);
    return ChangeTo(nextSceneTag, {}, {}, Fade);
}

void EventDemo::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { SceneCloseAction(); }));
}

void EventDemo::onScreenButtonPressed() {
    SceneRoot::Instance()->CloseScene();
}
