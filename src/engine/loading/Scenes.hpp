#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scene.hpp"
#include "engine/core/TypeTable.hpp"
#include "engine/files/Content.hpp"
#include "engine/loading/SceneStyles.hpp"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct Sprite;

/// A load or unload that runs. A routine waits for it with `co_yield`.
class SceneOperation {
public:
    bool KeepWaiting() const { return !isDone; }

private:
    friend class Scenes;

    bool isDone = false;
};

using SceneOperationHandle = std::shared_ptr<const SceneOperation>;

/// The loaded scenes. Loads and unloads take effect at fixed places of the frame, never inside the call.
class Scenes {
public:
    Scenes(TypeTable types, Content content);

    const Content& GetContent() const { return content; }
    const TypeTable& Types() const { return types; }
    /// What "styles.json" says, read once; nothing without that file. Throws when it is malformed.
    SceneStyles& Styles();

    bool HasFile(const std::string& name) const { return content.Has(PathOf(name)); }

    /// Throws when there is no such file.
    SceneOperationHandle Load(const std::string& name);
    SceneOperationHandle Unload(const std::string& name);
    Scene* Find(const std::string& name) const;
    const std::vector<std::unique_ptr<Scene>>& Loaded() const { return scenes; }

    /// Objects below its root outlive all other scenes.
    Scene& Persistent() const { return *scenes.front(); }

    /// How many frames the next load takes.
    std::function<int()> framesToLoad = [] { return 1; };
    /// While somebody looks, a worker unpacks a scene's pictures first. The load takes as many frames as that does.
    bool unpacksPicturesFirst = false;

    void FinishLoads();

    /// Ends the scenes that are to go. Their memory goes with FreeUnloaded, once nothing speaks of them any more.
    void FinishUnloads(Objects& objects);
    void UnloadAll(Objects& objects);
    void FreeUnloaded() { unloaded.clear(); }

private:
    struct RunningLoad {
        std::string name;
        int framesLeft;
        std::shared_ptr<SceneOperation> operation;
        std::optional<std::vector<Asset<Sprite>>> pictures; // nothing while they are unpacked
    };
    struct RunningUnload {
        std::string name;
        std::shared_ptr<SceneOperation> operation;
    };

    static std::string PathOf(const std::string& name) { return "scenes/" + name + ".json"; }
    void UnpackPictures(const RunningLoad& load);
    void Finish(const RunningLoad& load);

    const TypeTable types;
    const Content content;
    std::optional<SceneStyles> styles;
    std::vector<std::unique_ptr<Scene>> scenes; // the persistent one first
    std::vector<std::unique_ptr<Scene>> unloaded;
    std::vector<RunningLoad> loads;
    std::vector<RunningUnload> unloads;
};
