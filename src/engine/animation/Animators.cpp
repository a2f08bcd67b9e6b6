/*
 * Keeps a list of the animators to step and hands out controllers by name. Step walks the list by
 * index, so animators may be added or removed while it runs: a new one goes to the end, a removed
 * one leaves a null behind. Load holds its controllers weakly, so one lives as long as somebody
 * uses it and is made anew after that.
 */
#include "engine/animation/Animators.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>

namespace {

/// Most screens come and go without an animation of their own.
AnimatorController MakeDefaultController() {
    constexpr float SECONDS = 0.1f;
    AnimatorController controller;
    AnimatorLayer& layer = controller.layers.emplace_back();
    for (const char* name : {"wait", "in", "out"})
        layer.states.push_back({.name = name, .length = SECONDS, .transitions = {}, .behaviours = {}});
    return controller;
}

}

void Animators::Remove(Animator& animator) {
    std::ranges::replace(running, &animator, static_cast<Animator*>(nullptr)); // it may be its turn just now
}

void Animators::Step(float seconds) {
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < running.size(); i++) // those switched on meanwhile take their pose, but no time
        if (running[i])
            running[i]->Advance(i < count ? seconds : 0);
    // The gaps close only now, since erasing within the loop would shift the animators still
    // waiting for their turn.
    std::erase(running, nullptr);
}

std::shared_ptr<const AnimatorController> Animators::Load(const std::string& name) {
    // When making the controller throws, this entry stays empty, and the next call simply tries
    // again.
    std::weak_ptr<const AnimatorController>& known = loaded[name];
    std::shared_ptr<const AnimatorController> controller = known.lock();
    if (!controller) {
        std::optional<AnimatorController> made;
        if (name.empty())
            made = MakeDefaultController();
        else if (make)
            made = make(name);
        if (!made)
            made = FromFile<AnimatorController>(Application::Current().GetScenes().GetContent(),
                                                "animators/" + name + ".json");
        known = controller = std::make_shared<const AnimatorController>(*std::move(made));
    }
    return controller;
}
