#pragma once

#include "engine/core/GameObject.hpp"

#include <functional>
#include <memory>
#include <vector>

class Animators;
class AssetSource;
class Content;
struct Device;
class EventSystem;
class FileQueue;
class FrameClock;
class Layout;
class Objects;
class Renderer;
class Scenes;
class Sound;
class Tweens;
class TypeTable;

/// The running program. Step is its only loop, and keeps one order in every frame. Whoever uses a part includes its
/// header.
class Application {
public:
    static Application& Current() { return *current; }

    Application(TypeTable types, Content content);
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    ~Application();

    /// Throws inside another step.
    void Step(double seconds);

    FrameClock& Clock();
    Objects& GetObjects();
    Routines& GetRoutines();
    Scenes& GetScenes();
    Tweens& GetTweens();
    Animators& GetAnimators();
    Layout& GetLayout();
    EventSystem& GetEvents();
    /// The app's own assets.
    const std::shared_ptr<AssetSource>& GetAssets();
    Device& GetDevice();
    Renderer& GetRenderer();
    Sound& GetSound();
    FileQueue& GetFiles();

    /// From any thread: runs on the main thread at the start of the next frame.
    void Post(std::function<void()> work);

    /// The app goes to the background or comes back.
    void Pause(bool isPaused);

    /// The active components of a type, scene by scene in tree order. Skips inactive objects unless asked.
    template <class T>
    std::vector<T*> FindAll(bool includeInactive = false) const;

private:
    struct Parts;

    std::vector<GameObject*> Roots() const;

    static inline Application* current = nullptr;

    const std::unique_ptr<Parts> parts;
};

template <class T>
std::vector<T*> Application::FindAll(bool includeInactive) const {
    std::vector<T*> all;
    for (const GameObject* root : Roots()) {
        const std::vector<T*> found = root->GetInChildren<T>(includeInactive);
        all.insert(all.end(), found.begin(), found.end());
    }
    return all;
}
