#pragma once

#include "engine/core/GameObject.hpp"

#include <memory>
#include <vector>

/// The living components in the order of their age, and the objects that are about to go.
class Objects {
public:
    void Register(Component& component);
    void StartLater(Component& component) { toStart.push_back(&component); }

    void StartNew();
    void Update() { Call("Update", updating, &Component::Update); }
    void LateUpdate() { Call("LateUpdate", lateUpdating, &Component::LateUpdate); }

    /// Takes effect at the end of the frame.
    void Destroy(GameObject& object) { doomedObjects.push_back(&object); }
    void Destroy(Component& component) { doomedComponents.push_back(&component); }

    /// References are absent at once; the memory still goes at the end of the frame.
    void DestroyImmediate(GameObject& object);

    /// Ends what is doomed, and then frees the memory of everything that has ended since the last frame.
    void EndDoomed();
    void FreeEnded();

private:
    using Hook = void (Component::*)();

    static void Call(const char* hookName, const std::vector<Component*>& components, Hook hook);

    std::vector<Component*> updating; // oldest first
    std::vector<Component*> lateUpdating;
    std::vector<Component*> toStart;
    std::vector<Ref<GameObject>> doomedObjects;
    std::vector<Ref<Component>> doomedComponents;
    std::vector<GameObject*> endedObjects;
    std::vector<Component*> endedComponents;
};
