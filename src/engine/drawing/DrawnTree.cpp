#include "engine/drawing/DrawnTree.hpp"

#include "engine/core/Scene.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/Surroundings.hpp"

void DrawnTree::Follow(const Scene& scene) {
    if (root.Get() == &scene.Root() && version == scene.Version())
        return;
    root = &scene.Root();
    version = scene.Version();
    nodes.clear();
    cameras.clear();
    renderers.clear();
    if (scene.IsBuilt())
        Add(scene.Root());
}

void DrawnTree::Add(const GameObject& object) {
    if (!object.Active() || object.IsDestroyed())
        return;
    for (const auto& component : object.Components()) {
        if (component->IsDestroyed())
            continue;
        if (auto* const camera = component->As<Camera>())
            cameras.push_back(camera);
        if (auto* const renderer = component->As<MeshRenderer>())
            renderers.push_back(renderer);
    }
    const std::size_t place = nodes.size();
    nodes.push_back({&object, object.Get<Graphic>(), Surroundings::MayChangeWithin(object), 1});
    for (const auto& child : object.Children())
        Add(*child);
    nodes[place].size = nodes.size() - place;
    if (nodes[place].size == 1 && !nodes[place].graphic)
        nodes.pop_back();
}
