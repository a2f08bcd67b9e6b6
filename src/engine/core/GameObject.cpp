#include "engine/core/GameObject.hpp"

#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scene.hpp"

#include <algorithm>
#include <stdexcept>

GameObject::GameObject(std::string name, GameObject* parent, Scene& scene)
    : layer(parent ? parent->layer : 0), name(std::move(name)), parent(parent), scene(&scene),
      isShown(parent && parent->isShown) {
    transform.gameObject = this;
    transform.type = &ComponentType::Of<Transform>();
}

void GameObject::SetActive(bool value) {
    if (isActive == value)
        return;
    isActive = value;
    scene->TreeChanged();
    Refresh();
}

void GameObject::SetParent(GameObject& value) {
    if (value.IsBelow(*this))
        throw std::logic_error("an object can't lie under itself: " + name);
    std::unique_ptr<GameObject> self = parent->Release(*this);
    parent = &value;
    value.children.push_back(std::move(self));
    MoveTo(*value.scene);
    scene->TreeChanged();
    Refresh();
}

void GameObject::MoveTo(Scene& value) {
    if (scene == &value)
        return;
    scene = &value;
    for (const auto& child : children)
        child->MoveTo(value);
}

GameObject& GameObject::AddChild(std::string childName) {
    scene->TreeChanged();
    return *children.emplace_back(new GameObject(std::move(childName), this, *scene));
}

void GameObject::SetSiblingIndex(std::size_t value) {
    GameObject& holder = *parent;
    std::unique_ptr<GameObject> self = holder.Release(*this);
    const auto place = std::min(value, holder.children.size());
    holder.children.insert(holder.children.begin() + static_cast<std::ptrdiff_t>(place), std::move(self));
}

bool GameObject::IsBelow(const GameObject& other) const {
    return this == &other || (parent && parent->IsBelow(other));
}

GameObject* GameObject::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    const auto child = std::ranges::find_if(
        children, [&](const auto& candidate) { return candidate->name == first && !candidate->IsDestroyed(); });
    if (child == children.end())
        return nullptr;
    return slash == path.npos ? child->get() : (*child)->Find(path.substr(slash + 1));
}

std::string GameObject::PathFrom(const GameObject& ancestor) const {
    if (this == &ancestor)
        return "";
    const std::string above = parent ? parent->PathFrom(ancestor) : "";
    return above.empty() ? name : above + "/" + name;
}

Component& GameObject::Add(const ComponentType& type) {
    Component& added = *components.emplace_back(type.make());
    added.gameObject = this;
    added.type = &type;
    scene->TreeChanged();
    Application::Current().GetObjects().Register(added);
    Refresh(added);
    return added;
}

std::unique_ptr<GameObject> GameObject::Release(GameObject& child) {
    scene->TreeChanged();
    const auto place = std::ranges::find(children, &child, &std::unique_ptr<GameObject>::get);
    std::unique_ptr<GameObject> released = std::move(*place);
    children.erase(place);
    return released;
}

void GameObject::Refresh() {
    if (IsDestroyed())
        return;
    isShown = isActive && (parent ? parent->isShown : scene->IsBuilt());
    // By index, here and below: a hook may add components and children, or change the activity once more.
    for (std::size_t i = 0; i < components.size(); i++)
        Refresh(*components[i]);
    for (std::size_t i = 0; i < children.size(); i++)
        children[i]->Refresh();
}

void GameObject::Refresh(Component& component) {
    if (component.IsDestroyed())
        return;
    if (!isShown)
        component.StopAllCoroutines();
    if (isShown && !std::exchange(component.isAwake, true))
        if (!Guard(HookName{component.GetType(), "Awake"}, [&] { component.Awake(); }))
            component.isEnabled = false; // half set up, it must not run
    const bool shouldRun = isShown && component.isEnabled;
    if (component.isRunning == shouldRun)
        return;
    component.isRunning = shouldRun;
    if (shouldRun && !component.isStarted)
        Application::Current().GetObjects().StartLater(component);
    if (shouldRun)
        Guard(HookName{component.GetType(), "OnEnable"}, [&] { component.OnEnable(); });
    else
        Guard(HookName{component.GetType(), "OnDisable"}, [&] { component.OnDisable(); });
}

void GameObject::StopRoutinesBelow() {
    for (std::size_t i = 0; i < components.size(); i++)
        components[i]->StopAllCoroutines();
    for (std::size_t i = 0; i < children.size(); i++)
        children[i]->StopRoutinesBelow();
}

void GameObject::End() {
    if (IsDestroyed())
        return;
    isShown = false;
    const auto endChildren = [this] {
        for (std::size_t i = 0; i < children.size(); i++)
            children[i]->End();
    };
    endChildren();
    for (std::size_t i = 0; i < components.size(); i++)
        End(*components[i]);
    endChildren(); // those that the components have added in their hooks
    transform.EndLife();
    EndLife();
    scene->TreeChanged();
}

void GameObject::End(Component& component) {
    if (component.IsDestroyed())
        return;
    component.StopAllCoroutines();
    if (std::exchange(component.isRunning, false))
        Guard(HookName{component.GetType(), "OnDisable"}, [&] { component.OnDisable(); });
    if (component.isAwake)
        Guard(HookName{component.GetType(), "OnDestroy"}, [&] { component.OnDestroy(); });
    component.EndLife();
    component.gameObject->scene->TreeChanged(); // only now: a hook may have drawn
}
