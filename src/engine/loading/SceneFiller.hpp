#pragma once

#include "engine/animation/Animator.hpp"
#include "engine/core/Event.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/loading/TypeTable.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Text.hpp"

#include <simdjson.h>

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class Scene;

template <class T, class... Others>
concept OneOf = (std::same_as<T, Others> || ...);

/// Built anew for every reference; the client's own classes are shared with an ancestor.
template <class T>
concept ToolkitType = OneOf<T, GameObject, Canvas, CanvasGroup, Image, Text, Animator>;

/// Builds a scene below its root component. The file says only what can't be made up; the rest follows from FIELDS.
class SceneFiller {
public:
    using Json = simdjson::dom::element;

    SceneFiller(GameObject& root, Json file) : root(root), parent(&root), file(file) {}

    /// Fills the fields, then lets the component add what it always has.
    template <class T>
    void Fill(T& component);

    /// Sets what the file says about made-up objects, now that all are there.
    void Finish();

    template <class T>
    void operator()(const std::string& name, T& value);
    template <class T>
    void operator()(const std::string& name, Ref<T>& reference);
    template <class T>
    void operator()(const std::string& name, Maybe<T>& reference);
    template <class T>
    void operator()(const std::string& name, std::vector<Ref<T>>& list);
    void operator()(const std::string& name, std::vector<std::string>& list);
    template <class... Arguments>
    void operator()(const std::string& name, EventOf<Arguments...>& event) {
        if (const std::optional<Json> operation = Said(name))
            event.wired.push_back(Wire(TextOf(*operation)));
    }
    void SetRootComponent(Component& component) { rootComponent = &component; }

private:
    struct MadeUpObject {
        GameObject* gameObject;
        Object* target; // the object itself or its component
    };

    std::optional<Json> Said(const std::string& name) const;
    bool IsNamed(const std::string& name) const;
    static std::string TextOf(Json value) { return std::string(std::string_view(value)); }

    template <class T>
    T* FindAbove() const;
    template <class T>
    void MakeUp(const std::string& name, Ref<T>& reference);
    template <class T>
    void SetLater(Ref<T>& reference, Json where);
    template <class T>
    T* Resolve(const std::string& where) const;
    WiredListener Wire(const std::string& call) const;
    void MoveLater(GameObject& child, const std::string& where);

    GameObject& root;
    GameObject* parent; // of what is made up next
    Json file;
    std::string prefix; // "button." while the fields of `button` are filled
    std::map<std::string, MadeUpObject> madeUp;
    Component* rootComponent = nullptr;
    std::vector<std::function<void()>> later;
};

/// One below the other.
void PlaceMadeUp(GameObject& object);

void BuildScene(Scene& scene, const TypeTable& types, const std::string& file);

template <class T>
void TypeTable::Add(const std::string& name) {
    builders[name] = [](GameObject& root, SceneFiller& filler) {
        T& component = root.Add<T>();
        filler.SetRootComponent(component);
        filler.Fill(component);
    };
}

template <class T>
void SceneFiller::Fill(T& component) {
    T::VisitFields(component, *this);
    if constexpr (requires { component.MadeUp(); })
        component.MadeUp();
}

template <class T>
void SceneFiller::operator()(const std::string& name, T& value) {
    const std::optional<Json> said = Said(name);
    if (!said)
        return;
    if constexpr (std::same_as<T, std::string>)
        value = TextOf(*said);
    else if constexpr (std::same_as<T, bool>)
        value = bool(*said);
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
        value = static_cast<T>(double(*said));
}

template <class T>
void SceneFiller::operator()(const std::string& name, Ref<T>& reference) {
    const std::optional<Json> said = Said(name);
    if (said)
        SetLater(reference, *said);
    else if (T* above = FindAbove<T>())
        reference = above;
    else
        MakeUp(name, reference);
}

template <class T>
void SceneFiller::operator()(const std::string& name, Maybe<T>& reference) {
    if (IsNamed(name))
        (*this)(name, static_cast<Ref<T>&>(reference));
}

template <class T>
void SceneFiller::operator()(const std::string& name, std::vector<Ref<T>>& list) {
    constexpr std::size_t DEFAULT_SIZE = 3;
    const std::optional<Json> said = Said(name);
    if (said && said->is_array()) {
        const simdjson::dom::array places(*said);
        list.resize(places.size());
        for (std::size_t i = 0; i < list.size(); i++)
            SetLater(list[i], places.at(i));
        return;
    }
    list.resize(said ? std::size_t(std::uint64_t(*said)) : DEFAULT_SIZE);
    for (std::size_t i = 0; i < list.size(); i++)
        MakeUp(name + std::to_string(i), list[i]);
}

template <class T>
T* SceneFiller::FindAbove() const {
    if constexpr (!ToolkitType<T>)
        for (const GameObject* object = parent; object; object = object->Parent())
            for (const auto& component : object->Components())
                if (const Component& candidate = *component; typeid(candidate) == typeid(T))
                    return static_cast<T*>(component.get());
    return nullptr;
}

template <class T>
void SceneFiller::MakeUp(const std::string& name, Ref<T>& reference) {
    GameObject& child = parent->AddChild(name);
    PlaceMadeUp(child);
    if constexpr (std::same_as<T, GameObject>) {
        reference = &child;
        madeUp[prefix + name] = {&child, &child};
        if (name == "sceneObject" || name == "panelObject") {
            child.GetTransform().Stretch();
            parent = &child; // holds everything else
        }
    } else {
        T& component = child.Add<T>();
        reference = &component;
        madeUp[prefix + name] = {&child, &component};
        if constexpr (std::derived_from<T, Text>)
            component.text = name;
        GameObject* const outerParent = std::exchange(parent, &child);
        const std::string outerPrefix = std::exchange(prefix, prefix + name + ".");
        Fill(component);
        parent = outerParent;
        prefix = outerPrefix;
    }
    if (const std::optional<Json> place = Said(name + ".in"))
        MoveLater(child, TextOf(*place));
}

/// To null, to a path below the root, or to another field: "@button". The file has the last word, after MadeUp.
template <class T>
void SceneFiller::SetLater(Ref<T>& reference, Json where) {
    if (where.is_null())
        later.push_back([&reference] { reference = nullptr; });
    else
        later.push_back([this, &reference, where = TextOf(where)] { reference = Resolve<T>(where); });
}

template <class T>
T* SceneFiller::Resolve(const std::string& where) const {
    if (where.starts_with('@'))
        return dynamic_cast<T*>(madeUp.at(where.substr(1)).target);
    GameObject* const object = root.Find(where);
    if (!object)
        throw std::runtime_error("no object " + where);
    if constexpr (std::same_as<T, GameObject>)
        return object;
    else
        return object->template Get<T>();
}
