#pragma once

#include "engine/core/ComponentType.hpp"
#include "engine/core/Transform.hpp"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Scene;

/// A node of a scene's tree. It owns its children and components.
class GameObject : public Object {
public:
    FIELDS()

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    Scene& GetScene() const { return *scene; }
    Transform& GetTransform() { return transform; }
    const Transform& GetTransform() const { return transform; }

    /// Decides which cameras see the object.
    int layer = 0;

    bool Active() const { return isActive; }
    void SetActive(bool value);
    bool ActiveInHierarchy() const { return isShown; }

    // The tree. Later children lie in front of earlier ones.
    GameObject* Parent() const { return parent; }
    /// The object keeps its anchors and its place from them, and becomes the last child.
    void SetParent(GameObject& value);
    const std::vector<std::unique_ptr<GameObject>>& Children() const { return children; }
    GameObject& AddChild(std::string childName);
    void SetSiblingIndex(std::size_t value);
    bool IsBelow(const GameObject& other) const;

    /// By path, such as "sceneObject/title", inactive ones too; nothing when there is none.
    GameObject* Find(std::string_view path) const;
    std::string PathFrom(const GameObject& ancestor) const;

    // Components
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    template <class T>
    T& Add() {
        return static_cast<T&>(Add(ComponentType::Of<T>()));
    }
    Component& Add(const ComponentType& type);

    template <class T>
    T* Get() const;

    /// The component here or on the nearest object above that has one.
    template <class T>
    T* GetInParent() const;

    /// Here and below, in tree order. Skips inactive objects unless asked.
    template <class T>
    std::vector<T*> GetInChildren(bool includeInactive = false) const;

    /// Of every component here and below.
    void StopRoutinesBelow();

private:
    friend class Component;
    friend class Objects;
    friend class Scene;

    GameObject(std::string name, GameObject* parent, Scene& scene);

    std::unique_ptr<GameObject> Release(GameObject& child);
    void MoveTo(Scene& value);

    /// Calls the hooks that a change of activity asks for, here and below.
    void Refresh();
    void Refresh(Component& component);

    /// Everything that ends before the memory goes: routines, hooks, references.
    void End();
    static void End(Component& component);

    template <class T>
    void Collect(std::vector<T*>& found, bool includeInactive) const;

    std::string name;
    GameObject* parent;
    Scene* scene;
    Transform transform;
    std::vector<std::unique_ptr<GameObject>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool isActive = true;
    bool isShown = false; // active, and so is everything above; false as long as its scene is still being built
};

template <class T>
T* GameObject::Get() const {
    if constexpr (std::is_same_v<T, Transform>)
        return const_cast<Transform*>(&transform);
    else
        for (const auto& component : components)
            if (T* found = component->As<T>(); found && !component->IsDestroyed())
                return found;
    return nullptr;
}

template <class T>
T* GameObject::GetInParent() const {
    for (const GameObject* object = this; object; object = object->parent)
        if (T* found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::GetInChildren(bool includeInactive) const {
    std::vector<T*> found;
    Collect(found, includeInactive);
    return found;
}

template <class T>
void GameObject::Collect(std::vector<T*>& found, bool includeInactive) const {
    if (IsDestroyed() || (!isActive && !includeInactive))
        return;
    for (const auto& component : components)
        if (T* match = component->As<T>(); match && !component->IsDestroyed())
            found.push_back(match);
    for (const auto& child : children)
        child->Collect(found, includeInactive);
}
