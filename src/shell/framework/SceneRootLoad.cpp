#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/icons/IconGenerator.hpp"

#include <algorithm>

Ref<SceneBase> SceneRoot::FindLoaded(const std::string& sceneTag) const {
    const auto loaded = loadSceneList.find(sceneTag);
    return loaded == loadSceneList.end() ? nullptr : loaded->second;
}

Routine SceneRoot::LoadSceneProc(std::string sceneTag, bool isPool) {
    while (loadingSceneTags.contains(sceneTag))
        co_yield NextFrame;
    if (FindLoaded(sceneTag))
        co_return;

    loadingSceneTags.insert(sceneTag);
    const Finally loaded([this, sceneTag] { loadingSceneTags.erase(sceneTag); });
    while (std::ranges::count(unloadSceneTags, sceneTag) > 0)
        co_yield UnloadSceneProc(); // else the old scene's unloading would hit the new one

    Finally unregistered([this, sceneTag] { unloadSceneTags.push_back(sceneTag); });
    co_yield Application::Current().GetScenes().Load(sceneTag);
    Scene* const loadedScene = Application::Current().GetScenes().Find(sceneTag);
    SceneBase* const scene = loadedScene ? loadedScene->Root().Get<SceneBase>() : nullptr;
    if (!scene)
        throw std::runtime_error("no scene component in " + sceneTag);
    loadSceneList[sceneTag] = scene;
    unregistered.Cancel();
    scene->Initialize(sceneTag, isPool || std::ranges::count(MenuPoolSceneTags, sceneTag) > 0);
    scene->SceneActive(false, false);
    scene->SetDisplay(!scene->IsPool());
}

Routine SceneRoot::AddPoolScene(std::vector<std::string> sceneTags, Callback onFinish, Callback onDone) {
    std::vector<Answer> loads;
    for (const std::string& sceneTag : sceneTags)
        StartCoroutine(PoolSceneProc(sceneTag, loads.emplace_back().Hand()));
    for (const Answer& load : loads) {
        co_yield load;
        onDone();
    }
    onFinish();
}

void SceneRoot::StartAddInitialPoolScene(Callback onFinish) {
    StartCoroutine(AddPoolScene(InitialPoolSceneTags, std::move(onFinish)));
}

void SceneRoot::StartAddMenuPoolScene(Callback onFinish, Callback onDone) {
    StartCoroutine(AddPoolScene(MenuPoolSceneTags, std::move(onFinish), std::move(onDone)));
}

void SceneRoot::AddDeleteReservationScene(const std::string& sceneTag) {
    deleteReservationSceneTagList[CurrentSceneTag()].push_back(sceneTag);
}

void SceneRoot::AddTemporaryPoolScene(const std::string& sceneTag, Callback onFinish) {
    const std::vector<std::string>& reserved = deleteReservationSceneTagList[CurrentSceneTag()];
    const bool isKnown = FindLoaded(sceneTag) || std::ranges::count(reserved, sceneTag) > 0;
    if (isKnown || !Application::Current().GetScenes().HasFile(sceneTag))
        return onFinish();
    AddDeleteReservationScene(sceneTag);
    StartCoroutine(PoolSceneProc(sceneTag, std::move(onFinish)));
}

/// The callback also runs when the scene can't be loaded: whoever waits for it must go on.
Routine SceneRoot::PoolSceneProc(std::string sceneTag, Callback onFinish) {
    const InputHold hold;
    co_yield LoadSceneProc(sceneTag, true);
    onFinish();
}

void SceneRoot::DestoryAllScene() {
    DisposeByForce(MenuPoolSceneTags);
    DisposeByForce(InitialPoolSceneTags);
}

void SceneRoot::DestroyAllPoolScene() {
    DisposeByForce(MenuPoolSceneTags);
}

void SceneRoot::DestroyMenuPoolScene() {
    std::vector<std::string> menuOnly = MenuPoolSceneTags;
    std::erase_if(menuOnly,
                  [this](const std::string& tag) { return std::ranges::count(InitialPoolSceneTags, tag) > 0; });
    DisposeByForce(menuOnly);
}

void SceneRoot::DisposeByForce(const std::vector<std::string>& sceneTags) {
    for (const std::string& sceneTag : sceneTags)
        if (const Ref<SceneBase> scene = FindLoaded(sceneTag))
            Dispose(scene, true, false);
}

/// Takes a scene out of use. A pooled one is only hidden, unless by force.
void SceneRoot::Dispose(const Ref<SceneBase>& scene, bool isForce, bool isSceneDispose) {
    const Ref<SceneBase> disposed = scene; // may refer to an entry of the lists that change here
    if (!LeaveScene(disposed, isSceneDispose))
        return;
    if (disposed->IsPool() && !isForce)
        return disposed->SetDisplay(false);
    loadSceneList.erase(disposed->SceneTag());
    unloadSceneTags.push_back(disposed->SceneTag());
}

/// False when it went with the scenes that were reserved under it, because it, or one of them, had reserved it too.
bool SceneRoot::LeaveScene(const Ref<SceneBase>& scene, bool isSceneDispose) {
    const std::string sceneTag = scene->SceneTag();
    DeleteResavationScene(sceneTag);
    if (!(FindLoaded(sceneTag) == scene))
        return false;
    GeneralRoot::Instance()->UIFooter()->Dispose(sceneTag);
    IconGenerator::Instance()->Dispose(sceneTag);
    GeneralRoot::Instance()->GetAndroidBackButton()->Dispose(sceneTag);
    if (isSceneDispose)
        Guard(HookName{scene->GetType(), "Dispose"}, [&] { scene->Dispose(); });
    std::erase(piledSceneList, scene);
    GeneralRoot::Instance()->GetUIBackButton()->UpdateEvent(sceneTag);
    additiveSceneEventList.erase(sceneTag); // whoever still waits for its close goes on
    return true;
}

void SceneRoot::DeleteResavationScene(const std::string& sceneTag) {
    const auto reservation = deleteReservationSceneTagList.extract(sceneTag);
    if (!reservation)
        return;
    for (const std::string& reserved : reservation.mapped()) {
        const bool isNeeded = IsActive(reserved) && reserved != sceneTag; // the player would be left with nothing
        if (const Ref<SceneBase> scene = FindLoaded(reserved); scene && !isNeeded)
            Dispose(scene, true, true);
    }
}

Routine SceneRoot::UnloadSceneProc() {
    while (!unloadSceneTags.empty()) {
        const std::string sceneTag = unloadSceneTags.front();
        co_yield Application::Current().GetScenes().Unload(sceneTag);
        std::erase(unloadSceneTags, sceneTag); // only now: whoever stops us must find the rest
    }
    if (!std::exchange(isUnloadAsset, false))
        co_return;
    constexpr Seconds UNLOAD_WAIT_TIME{0.1f};
    co_yield AssetHolderRoot::Instance()->loader->UnloadAsset();
    co_yield UNLOAD_WAIT_TIME;
}
