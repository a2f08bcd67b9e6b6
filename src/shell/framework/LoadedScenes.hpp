#pragma once

#include "shell/framework/SceneBase.hpp"

#include <map>
#include <set>
#include <string>
#include <vector>

/// The scenes in memory, whether they are shown or not.
class LoadedScenes : public Object {
public:
    ~LoadedScenes() override { EndLife(); }

    const std::map<std::string, Ref<SceneBase>>& All() const { return scenes; }
    Ref<SceneBase> Find(const std::string& sceneTag) const;

    /// Unless it is there already. Who leaves a pooled scene only hides it.
    Routine LoadProc(std::string sceneTag, bool isPool);

    /// From now on it isn't there. Its memory goes with the next `UnloadProc`.
    void Remove(const std::string& sceneTag);
    Routine UnloadProc();
    /// The next `UnloadProc` also frees assets that nobody uses.
    void UnloadAssets() { isUnloadAsset = true; }

private:
    std::map<std::string, Ref<SceneBase>> scenes;
    std::vector<std::string> unloadTags;
    std::set<std::string> loadingTags;
    bool isUnloadAsset = false; // those that nobody uses
};
