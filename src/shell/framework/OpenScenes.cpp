#include "shell/framework/OpenScenes.hpp"

#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <tuple>

Ref<SceneBase> ActiveScene() {
    return SceneRoot::Instance()->ActiveScene();
}

Ref<SceneBase> PiledScene() {
    return SceneRoot::Instance()->PiledScene();
}

Ref<SceneBase> CurrentScene() {
    return SceneRoot::Instance()->CurrentScene();
}

std::string CurrentSceneTag() {
    return SceneRoot::Instance()->CurrentSceneTag();
}

void TapTo(const std::string& tag, Callback onLoad, Callback onFinish, SceneChangeProductionType type) {
    std::ignore = ChangeTo(tag, std::move(onLoad), std::move(onFinish), type);
}

bool ChangeTo(const std::string& tag, Callback onLoad, Callback onFinish, SceneChangeProductionType type) {
    return SceneRoot::Instance()->ChangeInstantScene(tag, std::move(onLoad), std::move(onFinish), type);
}

Routine GoTo(std::string tag, Callback onLoad, Callback onFinish, SceneChangeProductionType type) {
    if (!Application::Current().GetScenes().HasFile(tag))
        throw std::runtime_error("there is no scene " + tag);
    while (!ChangeTo(tag, onLoad, onFinish, type))
        co_yield NextFrame;
}

Routine UntilSettled() {
    while (SceneRoot::Instance()->IsChangeComing())
        co_yield NextFrame;
}

bool OpenDialog(const std::string& tag, Callback closed, Callback onLoad) {
    return SceneRoot::Instance()->OpenScene(tag, std::move(onLoad), {}, std::move(closed));
}

void CloseScene(Ref<SceneBase> scene) {
    SceneRoot::Instance()->CloseScene(std::move(scene));
}
