#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/framework/SingletonComponent.hpp"

#include <map>
#include <set>
#include <string>
#include <vector>

/// The scene manager: one active scene, and over it a pile of dialogs, flows and sub-screens. Every request runs as
/// one routine, which can be stopped at any yield and then leaves nothing locked, loaded or waiting.
class SceneRoot : public SingletonComponent<SceneRoot> {
public:
    enum class SceneChangeProductionType { None, Fade };

    struct ChangeRequest {
        std::string sceneTag;
        Callback onLoad = {};
        Callback onFinish = {};
        SceneChangeProductionType type = SceneChangeProductionType::None;
        bool isAdditive = false;
        Callback closeReady = {};
        Callback closeFinish = {};
    };

    std::vector<std::string> MenuPoolSceneTags; // always loaded as pooled: only hidden when they are left
    FIELDS(MenuPoolSceneTags)

    /// Changes and opens return false when they refuse: then nothing was touched, and the caller can ask again.
    bool ChangeScene(const ChangeRequest& request);
    bool ChangeInstantScene(const std::string& sceneTag, Callback onLoad, Callback onFinish,
                            SceneChangeProductionType type);
    bool OpenScene(const std::string& sceneTag, Callback onLoad, Callback closeReady, Callback closeFinish,
                   SceneChangeProductionType type = SceneChangeProductionType::None);

    /// Ignored while another scene closes.
    void CloseScene(Ref<SceneBase> target);

    /// Loads a scene ahead of its use. It goes with the scene that is on top now.
    void AddTemporaryPoolScene(const std::string& sceneTag);

    /// Stops everything, whatever state it is in, and goes to the given screen.
    void ForceHomeBack(const std::string& homeTag);

    Ref<SceneBase> ActiveScene() const { return activeScene; }
    Ref<SceneBase> PiledScene() const;
    Ref<SceneBase> CurrentScene() const;
    std::string CurrentSceneTag() const;
    const std::map<std::string, Ref<SceneBase>>& LoadSceneList() const { return loadSceneList; }
    int TopOrder() const;

    bool IsChange() const { return changes > 0; }
    bool IsOpenSceneNow() const { return !openingSceneTags.empty(); }
    bool IsCloseSceneNow() const { return !closingSceneTag.empty(); }
    bool IsOpenErrorDialog() const;

private:
    struct AdditiveSceneEvent {
        Callback closeReady;
        Callback closeFinish;
    };

    // The road of every change and open
    bool MayStart(const ChangeRequest& request) const;
    Routine ChangeProc(ChangeRequest request);
    Routine LeaveCheckProc(Ref<SceneBase> scene);
    Routine EndSceneProc(Ref<SceneBase> scene);
    Routine ActivateSceneProc(ChangeRequest request);
    Routine StartSceneProc(ChangeRequest request);
    void PutInFront(const ChangeRequest& request, const Ref<SceneBase>& scene);

    // The pile
    Routine OpenProc(ChangeRequest request);
    Routine CloseProc(Ref<SceneBase> target);
    Routine HomeBackProc(std::string homeTag);
    void ShowPile();
    bool IsPiled(const std::string& sceneTag) const;
    bool IsShown(const Ref<SceneBase>& scene) const;

    // Loading and unloading
    Routine LoadSceneProc(std::string sceneTag, bool isPool);
    Routine PoolSceneProc(std::string sceneTag);
    Routine UnloadSceneProc();
    Ref<SceneBase> FindLoaded(const std::string& sceneTag) const;
    void Dispose(const Ref<SceneBase>& scene, bool isForce, bool isSceneDispose);
    void LeaveScene(const Ref<SceneBase>& scene, bool isSceneDispose);
    void DeleteResavationScene(const std::string& sceneTag);

    Ref<SceneBase> activeScene;
    std::vector<Ref<SceneBase>> piledSceneList; // the top last; a tag that was opened twice stands there twice
    std::map<std::string, Ref<SceneBase>> loadSceneList;
    std::map<std::string, std::vector<AdditiveSceneEvent>> additiveSceneEventList;
    std::map<std::string, std::vector<std::string>> deleteReservationSceneTagList;
    std::vector<std::string> unloadSceneTags;
    std::set<std::string> loadingSceneTags;
    std::multiset<std::string> openingSceneTags;
    std::string closingSceneTag;
    int changes = 0;
    int leaveChecks = 0;
};
