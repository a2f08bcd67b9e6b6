#include "shell/framework/LoadedScenes.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"

#include <algorithm>

Ref<SceneBase> LoadedScenes::Find(const std::string& sceneTag) const {
    const auto found = scenes.find(sceneTag);
    return found == scenes.end() ? nullptr : found->second;
}

Routine LoadedScenes::LoadProc(std::string sceneTag, bool isPool) {
    while (loadingTags.contains(sceneTag))
        co_yield NextFrame;
    if (Find(sceneTag))
        co_return;

    loadingTags.insert(sceneTag);
    const Finally loaded([this, sceneTag] { loadingTags.erase(sceneTag); });
    while (std::ranges::count(unloadTags, sceneTag) > 0)
        co_yield UnloadProc(); // else the old scene's unloading would hit the new one

    Finally unregistered([this, sceneTag] { unloadTags.push_back(sceneTag); });
    co_yield Application::Current().GetScenes().Load(sceneTag);
    Scene* const loadedScene = Application::Current().GetScenes().Find(sceneTag);
    SceneBase* const scene = loadedScene ? loadedScene->Root().Get<SceneBase>() : nullptr;
    if (!scene)
        throw std::runtime_error("no scene component in " + sceneTag);
    scenes[sceneTag] = scene;
    unregistered.Cancel();
    scene->Initialize(sceneTag, isPool);
    scene->SceneActive(false, false);
    scene->SetDisplay(!scene->IsPool());
}

void LoadedScenes::Remove(const std::string& sceneTag) {
    scenes.erase(sceneTag);
    unloadTags.push_back(sceneTag);
}

Routine LoadedScenes::UnloadProc() {
    while (!unloadTags.empty()) {
        const std::string sceneTag = unloadTags.front();
        co_yield Application::Current().GetScenes().Unload(sceneTag);
        std::erase(unloadTags, sceneTag); // only now: whoever stops us must find the rest
    }
    if (!std::exchange(isUnloadAsset, false))
        co_return;
    constexpr Seconds UNLOAD_WAIT_TIME{0.1f};
    co_yield AssetHolderRoot::Instance()->loader->UnloadAsset();
    co_yield UNLOAD_WAIT_TIME;
}
