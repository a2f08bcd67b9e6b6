#include "engine/core/Objects.hpp"

#include "engine/core/Log.hpp"

#include <algorithm>
#include <utility>

void Objects::Register(Component& component) {
    if (component.GetType().hasUpdate)
        updating.push_back(&component);
    if (component.GetType().hasLateUpdate)
        lateUpdating.push_back(&component);
}

void Objects::StartNew() {
    // By index, here and in Call: a hook may add components.
    std::ranges::sort(toStart, {}, &Component::InstanceId);
    for (std::size_t i = 0; i < toStart.size(); i++) {
        Component& component = *toStart[i];
        if (component.isRunning && !std::exchange(component.isStarted, true))
            Guard(HookName{component.GetType(), "Start"}, [&] { component.Start(); });
    }
    toStart.clear();
}

void Objects::Call(const char* hookName, const std::vector<Component*>& components, Hook hook) {
    for (std::size_t i = 0; i < components.size(); i++) {
        Component& component = *components[i];
        if (component.isRunning && component.isStarted)
            Guard(HookName{component.GetType(), hookName}, [&] { (component.*hook)(); });
    }
}

void Objects::DestroyImmediate(GameObject& object) {
    if (object.IsDestroyed())
        return;
    object.End();
    endedObjects.push_back(&object);
}

void Objects::EndDoomed() {
    while (!doomedObjects.empty() || !doomedComponents.empty()) { // what ends may doom others
        for (const Ref<GameObject>& object : std::exchange(doomedObjects, {}))
            if (object)
                DestroyImmediate(*object);
        for (const Ref<Component>& reference : std::exchange(doomedComponents, {}))
            if (Component* const component = reference.Get()) {
                GameObject::End(*component);
                endedComponents.push_back(component);
            }
    }
}

void Objects::FreeEnded() {
    if (endedObjects.empty() && endedComponents.empty())
        return;
    const auto forget = [](std::vector<Component*>& components) {
        std::erase_if(components, [](const Component* component) { return component->IsDestroyed(); });
    };
    forget(updating);
    forget(lateUpdating);
    forget(toStart);

    // What ended with the object above it goes with that one.
    std::erase_if(endedObjects,
                  [](const GameObject* object) { return !object->Parent() || object->Parent()->IsDestroyed(); });
    std::erase_if(endedComponents, [](const Component* component) { return component->GetGameObject().IsDestroyed(); });
    for (Component* component : std::exchange(endedComponents, {}))
        std::erase_if(component->GetGameObject().components,
                      [component](const auto& owned) { return owned.get() == component; });
    for (GameObject* object : std::exchange(endedObjects, {}))
        (void)object->Parent()->Release(*object);
}
