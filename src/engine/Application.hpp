#pragma once

#include "engine/animation/Animators.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/assets/AssetStore.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Routines.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/files/FileQueue.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Sprite.hpp"

#include <functional>
#include <mutex>
#include <vector>

/// The running program. Step is its only loop, and keeps one order in every frame.
class Application {
public:
    static Application& Current() { return *current; }

    Application(TypeTable types, Content content);
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    ~Application();

    /// Throws inside another step.
    void Step(double seconds);

    FrameClock& Clock() { return clock; }
    Objects& GetObjects() { return objects; }
    Routines& GetRoutines() { return routines; }
    Scenes& GetScenes() { return scenes; }
    Tweens& GetTweens() { return tweens; }
    Animators& GetAnimators() { return animators; }
    Layout& GetLayout() { return layout; }
    EventSystem& GetEvents() { return events; }
    AssetStore<Sprite>& GetSprites() { return sprites; }
    AssetStore<DataAsset>& GetData() { return data; }
    /// Those that nobody holds.
    void FreeUnusedAssets();
    Device& GetDevice() { return device; }
    Renderer& GetRenderer() { return renderer; }
    Sound& GetSound() { return sound; }
    FileQueue& GetFiles() { return files; }

    /// From any thread: runs on the main thread at the start of the next frame.
    void Post(std::function<void()> work);

    /// The app goes to the background or comes back.
    void Pause(bool isPaused);

    /// The active components of a type, scene by scene in tree order. Skips inactive objects unless asked.
    template <class T>
    std::vector<T*> FindAll(bool includeInactive = false) const;

private:
    void RunPosted();

    static inline Application* current = nullptr;

    bool isStepping = false;
    FrameClock clock;
    Device device;
    Renderer renderer;
    EventSystem events;
    Tweens tweens;
    Animators animators;
    Layout layout;
    AssetStore<Sprite> sprites{Sprite::Load};
    AssetStore<DataAsset> data{DataAsset::Read};
    Routines routines;
    Objects objects;
    Scenes scenes;
    Sound sound;
    std::mutex postedMutex;
    std::vector<std::function<void()>> posted;
    FileQueue files{[this](FileQueue::Then then) { Post(std::move(then)); }}; // its workers post until it has gone
};

template <class T>
std::vector<T*> Application::FindAll(bool includeInactive) const {
    std::vector<T*> all;
    for (const auto& scene : scenes.Loaded()) {
        const std::vector<T*> found = scene->Root().GetInChildren<T>(includeInactive);
        all.insert(all.end(), found.begin(), found.end());
    }
    return all;
}
