#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/icons/IconGenerator.hpp"

#include <algorithm>

Routine SceneRoot::LoadSceneProc(std::string sceneTag, bool isPool) {
    return loadedScenes.LoadProc(sceneTag, isPool || std::ranges::count(MenuPoolSceneTags, sceneTag) > 0);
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
    const bool isKnown = loadedScenes.Find(sceneTag) || std::ranges::count(reserved, sceneTag) > 0;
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
        if (const Ref<SceneBase> scene = loadedScenes.Find(sceneTag))
            Dispose(scene, true, false);
}

/// Takes a scene out of use. A pooled one is only hidden, unless by force.
void SceneRoot::Dispose(const Ref<SceneBase>& scene, bool isForce, bool isSceneDispose) {
    const Ref<SceneBase> disposed = scene; // may refer to an entry of the lists that change here
    if (!LeaveScene(disposed, isSceneDispose))
        return;
    if (disposed->IsPool() && !isForce)
        return disposed->SetDisplay(false);
    loadedScenes.Remove(disposed->SceneTag());
}

/// False when it went with the scenes that were reserved under it, because it, or one of them, had reserved it too.
bool SceneRoot::LeaveScene(const Ref<SceneBase>& scene, bool isSceneDispose) {
    const std::string sceneTag = scene->SceneTag();
    DeleteResavationScene(sceneTag);
    if (!(loadedScenes.Find(sceneTag) == scene))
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
        if (const Ref<SceneBase> scene = loadedScenes.Find(reserved); scene && !isNeeded)
            Dispose(scene, true, true);
    }
}
