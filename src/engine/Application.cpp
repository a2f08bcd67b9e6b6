#include "engine/Application.hpp"

#include "engine/animation/Animators.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/files/FileQueue.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"

#include <mutex>
#include <stdexcept>

/// What runs, in the order in which it is made.
struct Application::Parts {
    Parts(TypeTable types, Content content)
        : scenes(std::move(types), std::move(content)), sound(scenes.GetContent()) {}

    void Step(double seconds);
    void Post(std::function<void()> work);
    void RunPosted();

    FrameClock clock;
    Device device;
    Renderer renderer;
    EventSystem events;
    Tweens tweens;
    Animators animators;
    Layout layout;
    Routines routines;
    Objects objects;
    Scenes scenes;
    const std::shared_ptr<AssetSource> assets = std::make_shared<AssetSource>(scenes.GetContent(), scenes.Types());
    Sound sound;
    bool isStepping = false;
    std::mutex postedMutex;
    std::vector<std::function<void()>> posted;
    FileQueue files{[this](FileQueue::Then then) { Post(std::move(then)); }}; // its workers post until it has gone
};

Application::Application(TypeTable types, Content content)
    : parts(std::make_unique<Parts>(std::move(types), std::move(content))) {
    current = this;
}

Application::~Application() {
    // While everything that they clean up is still there.
    parts->routines.StopIf([](const StartedRoutine&) { return true; });
    parts->scenes.UnloadAll(parts->objects);
    parts->objects.FreeEnded();
    parts->scenes.FreeUnloaded();
    parts->files.Finish();
    current = nullptr;
}

FrameClock& Application::Clock() {
    return parts->clock;
}

Objects& Application::GetObjects() {
    return parts->objects;
}

Routines& Application::GetRoutines() {
    return parts->routines;
}

Scenes& Application::GetScenes() {
    return parts->scenes;
}

Tweens& Application::GetTweens() {
    return parts->tweens;
}

Animators& Application::GetAnimators() {
    return parts->animators;
}

Layout& Application::GetLayout() {
    return parts->layout;
}

EventSystem& Application::GetEvents() {
    return parts->events;
}

const std::shared_ptr<AssetSource>& Application::GetAssets() {
    return parts->assets;
}

Device& Application::GetDevice() {
    return parts->device;
}

Renderer& Application::GetRenderer() {
    return parts->renderer;
}

Sound& Application::GetSound() {
    return parts->sound;
}

FileQueue& Application::GetFiles() {
    return parts->files;
}

void Application::Step(double seconds) {
    parts->Step(seconds);
}

void Application::Parts::Step(double seconds) {
    if (isStepping) // it would free what the outer frame still speaks of
        throw std::logic_error("a frame can't be stepped inside another one");
    isStepping = true;
    const Finally step([this] { isStepping = false; });

    clock.Advance(seconds);
    routines.BeginFrame(clock.Frame(), clock.Time());

    RunPosted();
    scenes.FinishLoads(); // first, so that whatever the player opens now comes in a later picture, filled in
    device.touches.BeginFrame();
    device.backKey.BeginFrame();
    events.Step();

    objects.StartNew();
    objects.Update();
    routines.Step();
    tweens.Step(clock.DeltaTime(), clock.UnscaledDeltaTime());
    animators.Step(clock.DeltaTime());
    objects.LateUpdate();

    scenes.FinishUnloads(objects);
    objects.EndDoomed();
    objects.FreeEnded();
    scenes.FreeUnloaded();
    layout.Step(); // only now: what has gone must leave no gap in the picture
    sound.Step(clock.UnscaledDeltaTime());

    if (renderer.drawsEveryFrame)
        Guard("drawing", [this] { renderer.Draw(); });
}

void Application::Post(std::function<void()> work) {
    parts->Post(std::move(work));
}

void Application::Parts::Post(std::function<void()> work) {
    const std::lock_guard lock(postedMutex);
    posted.push_back(std::move(work));
}

void Application::Parts::RunPosted() {
    std::vector<std::function<void()>> toRun;
    {
        const std::lock_guard lock(postedMutex);
        toRun.swap(posted);
    }
    for (const auto& work : toRun)
        Guard("posted work", work);
}

std::vector<GameObject*> Application::Roots() const {
    std::vector<GameObject*> roots;
    for (const auto& scene : parts->scenes.Loaded())
        roots.push_back(&scene->Root());
    return roots;
}

void Application::Pause(bool isPaused) {
    GetDevice().touches.CancelAll();
    for (Component* component : FindAll<Component>())
        if (component->Enabled())
            Guard(HookName{component->GetType(), "OnApplicationPause"},
                  [&] { component->OnApplicationPause(isPaused); });
}
