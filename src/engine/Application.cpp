#include "engine/Application.hpp"

#include <stdexcept>

Application::Application(TypeTable types, Content content)
    : scenes(std::move(types), std::move(content)), sound(scenes.GetContent()) {
    current = this;
}

Application::~Application() {
    routines.StopIf([](const StartedRoutine&) { return true; }); // while everything that they clean up is still there
    scenes.UnloadAll(objects);
    objects.FreeEnded();
    scenes.FreeUnloaded();
    current = nullptr;
}

void Application::Step(double seconds) {
    if (isStepping) // it would free what the outer frame still speaks of
        throw std::logic_error("a frame can't be stepped inside another one");
    isStepping = true;
    const Finally step([this] { isStepping = false; });

    clock.Advance(seconds);
    routines.BeginFrame(clock.Frame(), clock.Time());

    device.touches.BeginFrame();
    device.backKey.BeginFrame();
    RunPosted();
    scenes.FinishLoads();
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

void Application::FreeUnusedAssets() {
    data.Sweep(); // first those that hold others
    sprites.Sweep();
    renderer.Textures().Sweep();
}

void Application::Post(std::function<void()> work) {
    const std::lock_guard lock(postedMutex);
    posted.push_back(std::move(work));
}

void Application::RunPosted() {
    std::vector<std::function<void()>> toRun;
    {
        const std::lock_guard lock(postedMutex);
        toRun.swap(posted);
    }
    for (const auto& work : toRun)
        Guard("posted work", work);
}

void Application::Pause(bool isPaused) {
    device.touches.CancelAll();
    for (Component* component : FindAll<Component>())
        if (component->Enabled())
            Guard(HookName{component->GetType(), "OnApplicationPause"},
                  [&] { component->OnApplicationPause(isPaused); });
}
