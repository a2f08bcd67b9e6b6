#pragma once

#include "engine/core/Event.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/ToolkitComponent.hpp"
#include "engine/loading/Template.hpp"
#include "engine/loading/TypeTable.hpp"
#include "engine/records/FieldTypes.hpp"
#include "engine/records/Records.hpp"

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

class Scene;

/// Builds what a scene or template file describes. The file says only what can't be made up; the rest follows from the
/// FIELDS of the components:
///
///     {
///         "component": "Home",
///         "title": {"text": "HOM_0001", "position": [0, 800], "size": [900, 120]},
///         "start.onClick": "OnStart",                a key with dots is short for objects in objects
///         "tabs": 5,                                 a list of five made-up objects
///         "tab2": "@tabs1",                          the same object as another field's; also a path, or null
///         "badge.in": "@start",                      lies under another made-up object
///         "sceneObject.add": {"VerticalLayoutGroup": {"spacing": 20}},
///         "sceneObject.objects": {"line": {"add": {"Image": {}}, "size": [900, 4]}}
///     }
///
/// Any object takes the keys of its Transform, "position", "size", "anchor" ("top left", "stretch"), "active", "layer",
/// "in", "index" (0 lies behind all others), "add" and "objects". Keys that nothing reads are logged.
class SceneFiller {
public:
    /// The source is named in the log.
    SceneFiller(GameObject& root, const TypeTable& types, std::string source, const JsonObject& file);

    /// The root component, then all that it refers to.
    Component& Build();

    /// Fills the fields, then lets the component add what it always has.
    template <class T>
    void Fill(T& component);

    // One for each kind of field.
    template <class T>
    void operator()(const std::string& name, T& value);
    template <class T>
    void operator()(const std::string& name, Ref<T>& reference);
    template <class T>
    void operator()(const std::string& name, Maybe<T>& reference);
    template <class T>
    void operator()(const std::string& name, std::vector<T>& list);
    template <class T, std::size_t SIZE>
    void operator()(const std::string& name, std::array<T, SIZE>& list);
    template <class... Arguments>
    void operator()(const std::string& name, EventOf<Arguments...>& event);
    template <class T>
    void operator()(const std::string& name, Template<T>& reference);

private:
    struct MadeUpObject {
        GameObject* gameObject;
        Object* target; // the object itself or its component
    };

    /// Where what is made up next belongs, and what the file says of it.
    struct Place {
        GameObject* parent;
        const JsonObject* said;
        std::string path; // "button." while the fields of `button` are filled
    };

    /// What the file says of a field; nothing when it is silent.
    const Json* Said(const std::string& name);
    const JsonObject& SaidFields(const std::string& name);
    /// A value that refers to nothing.
    template <class T>
    void ReadPlain(const std::string& name, T& value) {
        if (const Json* said = Said(name)) {
            readWhole.insert(said);
            JsonReader().Read(*said, value);
        }
    }
    static std::string TextOf(const Json& value);

    template <class T>
    T* FindAbove() const;
    template <class T>
    T* MakeUp(const std::string& name);
    const JsonObject& NameElements(const std::string& name, std::size_t size);
    template <class List>
    void FillElements(const std::string& name, List& list);

    /// What the file says of the object itself, beside the fields of its component.
    void ReadObject(GameObject& object);
    bool ReadTransform(Transform& transform);
    void ReadComponents(GameObject& object);
    void ReadChildren(GameObject& object);

    /// Once all objects are there. A mistake is logged with its key, and the other steps go on.
    void Later(const std::string& name, std::function<void()> step);
    template <class T>
    void SetLater(const std::string& name, Ref<T>& reference, const Json& where);
    template <class T>
    T* Resolve(const std::string& where) const;
    const MadeUpObject& FindMadeUp(const std::string& name) const;
    WiredListener Wire(const std::string& call) const;
    void Arrange();
    void ReportUnread(const JsonObject& object, const std::string& path) const;

    GameObject& root;
    const TypeTable& types;
    const std::string source;
    const JsonObject file;
    Place place;
    Component* rootComponent = nullptr;
    std::map<std::string, MadeUpObject> madeUp;
    std::vector<GameObject*> unplaced;
    std::vector<std::pair<std::string, std::function<void()>>> moves, later;
    std::deque<JsonObject> elements;       // what the file says of lists, by the names of the elements
    std::set<const Json*> read, readWhole; // whole: with all that is in it
};

/// Builds the tree of a scene file. The scene is not awake yet.
void BuildScene(Scene& scene, const TypeTable& types, const std::string& text);

/// Fields that the loader builds objects for, or connects with them.
template <class T>
inline constexpr bool IS_REFERENCE = false;
template <class T>
inline constexpr bool IS_REFERENCE<Ref<T>> = true;
template <class T>
inline constexpr bool IS_REFERENCE<Maybe<T>> = true;
template <class T>
inline constexpr bool IS_REFERENCE<Template<T>> = true;
template <class... Arguments>
inline constexpr bool IS_REFERENCE<EventOf<Arguments...>> = true;

template <class T>
struct ElementOf {
    using Type = T;
};
template <class T>
struct ElementOf<std::vector<T>> : ElementOf<T> {};
template <class T, std::size_t SIZE>
struct ElementOf<std::array<T, SIZE>> : ElementOf<T> {};

/// A reference, or something that holds one.
template <class T>
consteval bool HasReferences() {
    using Element = typename ElementOf<T>::Type;
    bool hasSome = IS_REFERENCE<Element>;
    if constexpr (!IS_REFERENCE<Element> && Record<Element>) {
        constexpr Unbuilt<Element> record;
        Element::VisitFields(record.value, [&hasSome]<class Field>(const char*, const Field&) {
            hasSome = hasSome || HasReferences<Field>();
        });
    }
    return hasSome;
}

template <class T>
void TypeTable::Add(const std::string& name) {
    builders[name] = [](GameObject& object, SceneFiller& filler) -> Component& {
        T& component = object.Add<T>();
        filler.Fill(component);
        return component;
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
    if constexpr (HasReferences<T>()) {
        const Place outer = place;
        place = {outer.parent, &SaidFields(name), outer.path + name + "."};
        T::VisitFields(value, *this);
        place = outer;
    } else {
        ReadPlain(name, value);
    }
}

template <class T>
void SceneFiller::operator()(const std::string& name, Ref<T>& reference) {
    const Json* const said = Said(name);
    if (said && !said->As<JsonObject>())
        SetLater(name, reference, *said);
    else if (T* above = said ? nullptr : FindAbove<T>())
        reference = above;
    else
        reference = MakeUp<T>(name);
}

template <class T>
void SceneFiller::operator()(const std::string& name, Maybe<T>& reference) {
    if (Said(name))
        (*this)(name, static_cast<Ref<T>&>(reference));
}

template <class T>
void SceneFiller::operator()(const std::string& name, Template<T>& reference) {
    if (const Json* said = Said(name))
        JsonReader().Read(*said, reference.name);
}

template <class... Arguments>
void SceneFiller::operator()(const std::string& name, EventOf<Arguments...>& event) {
    if (const Json* said = Said(name))
        Later(name, [this, &event, call = TextOf(*said)] { event.wired.push_back(Wire(call)); });
}

template <class T>
void SceneFiller::operator()(const std::string& name, std::vector<T>& list) {
    if constexpr (HasReferences<T>()) {
        constexpr std::size_t DEFAULT_SIZE = 3;
        const Json* const said = Said(name);
        const auto* count = said ? said->As<std::int64_t>() : nullptr;
        const auto* given = said ? said->As<JsonArray>() : nullptr;
        list.resize(count ? static_cast<std::size_t>(*count) : given ? given->size() : DEFAULT_SIZE);
        FillElements(name, list);
    } else {
        ReadPlain(name, list);
    }
}

template <class T, std::size_t SIZE>
void SceneFiller::operator()(const std::string& name, std::array<T, SIZE>& list) {
    if constexpr (HasReferences<T>())
        FillElements(name, list);
    else
        ReadPlain(name, list);
}

template <class List>
void SceneFiller::FillElements(const std::string& name, List& list) {
    const JsonObject& named = NameElements(name, list.size());
    const Place outer = place;
    place.said = &named;
    for (std::size_t i = 0; i < list.size(); i++)
        (*this)(name + std::to_string(i), list[i]);
    place = outer;
}

template <class T>
T* SceneFiller::FindAbove() const {
    if constexpr (std::derived_from<T, Component> && !std::derived_from<T, ToolkitComponent> &&
                  !std::same_as<T, Transform>)
        for (const GameObject* object = place.parent; object; object = object->Parent())
            for (const auto& component : object->Components())
                if (const Component& candidate = *component; typeid(candidate) == typeid(T))
                    return static_cast<T*>(component.get());
    return nullptr;
}

template <class T>
T* SceneFiller::MakeUp(const std::string& name) {
    GameObject& child = place.parent->AddChild(name);
    const Place outer = place;
    place = {&child, &SaidFields(name), outer.path + name + "."};
    T* target = nullptr;
    if constexpr (std::same_as<T, GameObject>)
        target = &child;
    else if constexpr (std::same_as<T, Transform>)
        target = &child.GetTransform();
    else
        target = &child.Add<T>();
    madeUp[outer.path + name] = {&child, target};
    if constexpr (std::derived_from<T, Component> && !std::same_as<T, Transform>)
        Fill(*target);
    ReadObject(child);
    place = outer;
    if (name == "sceneObject" || name == "panelObject") {
        child.GetTransform().Stretch();
        place.parent = &child; // holds everything else
    }
    return target;
}

/// To null, to a path below the root, or to another field: "@button". The file has the last word, after MadeUp.
template <class T>
void SceneFiller::SetLater(const std::string& name, Ref<T>& reference, const Json& where) {
    Later(name, [this, &reference, &where] { reference = where.IsNull() ? nullptr : Resolve<T>(TextOf(where)); });
}

template <class T>
T* SceneFiller::Resolve(const std::string& where) const {
    GameObject* object = nullptr;
    if (where.starts_with('@')) {
        const MadeUpObject& made = FindMadeUp(where.substr(1));
        if (T* target = dynamic_cast<T*>(made.target))
            return target;
        object = made.gameObject;
    } else {
        object = root.Find(where);
    }
    T* found = nullptr;
    if constexpr (std::same_as<T, GameObject>)
        found = object;
    else if (object)
        found = object->template Get<T>();
    if (!found)
        throw std::runtime_error("no " + TypeName(typeid(T)) + " at " + where);
    return found;
}
