#include "engine/loading/Scenes.hpp"

#include "engine/Application.hpp"
#include "engine/files/FileQueue.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/ScenePictures.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/ui/Sprite.hpp"

#include <algorithm>
#include <stdexcept>

Scenes::Scenes(TypeTable types, Content content) : types(std::move(types)), content(std::move(content)) {
    scenes.push_back(std::make_unique<Scene>("Persistent"));
    Persistent().SetBuilt();
}

SceneStyles& Scenes::Styles() {
    if (!styles) {
        const Json written = content.Has("styles.json") ? FromFile<Json>(content, "styles.json") : Json();
        const auto* const named = written.As<JsonObject>();
        styles.emplace(named ? *named : JsonObject());
    }
    return *styles;
}

SceneOperationHandle Scenes::Load(const std::string& name) {
    if (!HasFile(name))
        throw std::runtime_error("no scene " + name);
    RunningLoad& load = loads.emplace_back(name, framesToLoad(), std::make_shared<SceneOperation>());
    if (unpacksPicturesFirst)
        UnpackPictures(load);
    else
        load.pictures.emplace();
    return load.operation;
}

void Scenes::UnpackPictures(const RunningLoad& load) {
    Application& application = Application::Current();
    const std::string file = PathOf(load.name);
    const auto unpack = [this, file, operation = load.operation,
                         assets = application.GetAssets()]() -> FileQueue::Then {
        const auto pictures = std::make_shared<std::vector<Asset<Sprite>>>(LoadPicturesOf(*assets, file));
        return [this, operation, pictures] {
            const auto waiting = std::ranges::find(loads, operation, &RunningLoad::operation);
            if (waiting != loads.end())
                waiting->pictures = std::move(*pictures);
        };
    };
    application.GetFiles().Do(file, unpack);
}

SceneOperationHandle Scenes::Unload(const std::string& name) {
    const auto load = std::ranges::find(loads, name, &RunningLoad::name);
    if (load == loads.end())
        return unloads.emplace_back(name, std::make_shared<SceneOperation>()).operation;

    // It still loads: to forget it is enough.
    const auto operation = load->operation;
    loads.erase(load);
    operation->isDone = true;
    return operation;
}

Scene* Scenes::Find(const std::string& name) const {
    const auto scene = std::ranges::find(scenes, name, &Scene::Name);
    return scene == scenes.end() ? nullptr : scene->get();
}

void Scenes::FinishLoads() {
    for (RunningLoad& load : loads)
        load.framesLeft--;
    const auto isReady = [](const RunningLoad& load) { return load.framesLeft <= 0 && load.pictures; };
    for (auto ready = std::ranges::find_if(loads, isReady); ready != loads.end();
         ready = std::ranges::find_if(loads, isReady)) {
        const RunningLoad load = *ready;
        loads.erase(ready);
        Finish(load);
    }
}

void Scenes::Finish(const RunningLoad& load) {
    Scene& scene = *scenes.emplace_back(std::make_unique<Scene>(load.name));
    Guard("scene " + load.name, [&] { BuildScene(scene, types, content.Read(PathOf(load.name))); });
    scene.SetBuilt();
    load.operation->isDone = true;
}

void Scenes::FinishUnloads(Objects& objects) {
    for (const RunningUnload& unload : std::exchange(unloads, {})) {
        const auto scene = std::ranges::find(scenes, unload.name, &Scene::Name);
        if (scene != scenes.end()) {
            objects.DestroyImmediate((*scene)->Root());
            unloaded.push_back(std::move(*scene));
            scenes.erase(scene);
        }
        unload.operation->isDone = true;
    }
}

void Scenes::UnloadAll(Objects& objects) {
    for (const auto& scene : scenes)
        objects.DestroyImmediate(scene->Root());
    std::ranges::move(std::exchange(scenes, {}), std::back_inserter(unloaded));
}
