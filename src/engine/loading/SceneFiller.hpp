#pragma once

#include "engine/core/Event.hpp"
#include "engine/core/TypeTable.hpp"
#include "engine/loading/Arrangement.hpp"
#include "engine/loading/ObjectType.hpp"
#include "engine/loading/Template.hpp"
#include "engine/records/FieldTypes.hpp"
#include "engine/records/Records.hpp"

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

class Scene;
class SceneStyles;

/// Builds what a scene or template file describes. The file says only what can't be made up; the rest follows from the
/// FIELDS of the components:
///
///     {
///         "component": "Home",
///         "title": {"text": "HOM_0001", "position": [0, 800], "size": [900, 120]},
///         "start.onClick": "OnStart",                a key with dots is short for objects in objects
///         "next.onClick": "OnTab(2)",                a number, true, false or 'text' in place of the event's value
///         "tabs": 5,                                 a list of five made-up objects: tabs0 to tabs4
///         "tabs2.interactable": false,
///         "chosen": "@tabs1",                        the same object as another field's; also a path, or null
///         "badge.in": "@start",                      lies under another made-up object
///         "sceneObject.add": {"VerticalLayoutGroup": {"spacing": 20}},
///         "sceneObject.objects": {"line": {"add": {"Image": {}}, "size": [900, 4]}}
///     }
///
/// "style": "dialog button" adds what "styles.json" says under that name, where the object doesn't say it itself. A
/// field without a style takes the one that is named as its type, such as "ButtonExpansion", if there is one. A style's
/// size is not taken by what the object itself stretches. "short keys" in that file says what a word under such a key
/// stands for: "label": "HOM_0001" is the text on a button. Any object takes the keys of its Transform, "position",
/// "size", "rotation" in degrees, "anchor" ("top left"; with "stretch" the size is what it has beyond its parent's;
/// with "top tall" or "bottom wide" it is larger on screens that are taller or wider than 1080 x 1920), "active",
/// "layer", "in", "index" (0 lies behind all others), "add" and "objects". What gets no place lies in a grid. After a
/// field that "holders" in "styles.json" names, such as `sceneObject`, everything is made up in its object. Keys that
/// nothing reads are logged, and so is every value that makes no sense; the rest is built all the same.
class SceneFiller {
public:
    /// The source is named in the log.
    SceneFiller(GameObject& root, const TypeTable& types, std::string source, const JsonObject& file);

    /// The root component, then all that it refers to. Whether the root is active is left to the caller, for whom it is
    /// the last step.
    Component& Build();
    bool IsRootActive() const { return isRootActive; }

    /// Fills the fields, then lets the component add what it always has.
    template <class T>
    void Fill(T& component);

    // One for each kind of field.
    template <class T>
    void operator()(const char* name, T& value);
    template <class T>
    void operator()(const char* name, Ref<T>& reference) {
        FillReference(name, &reference, ObjectType::Of<T>());
    }
    template <class T>
    void operator()(const char* name, Maybe<T>& reference) {
        if (Said(name))
            FillReference(name, static_cast<Ref<T>*>(&reference), ObjectType::Of<T>());
    }
    template <class T>
    void operator()(const char* name, std::vector<T>& list);
    template <class T, std::size_t SIZE>
    void operator()(const char* name, std::array<T, SIZE>& list);
    template <class... Arguments>
    void operator()(const char* name, EventOf<Arguments...>& event) {
        FillEvent(name, event.wired);
    }
    template <class T>
    void operator()(const char* name, Template<T>& reference) {
        ReadPlain(name, reference.name);
    }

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

    /// What the file says of the elements of a list, by names of their own.
    struct Elements {
        std::string path;
        JsonObject said;
    };

    struct Step {
        std::string key;
        std::function<void()> run;
    };

    /// What the file says of a field; nothing when it is silent.
    const Json* Said(const std::string& name);
    /// The same for a value that refers to nothing, so that all in it is read at once.
    const Json* SaidWhole(const std::string& name);
    const JsonObject& SaidFields(const std::string& name);

    /// False when the file is silent. A value that can't be read is logged, and the field stays as it was.
    template <class T>
    bool ReadPlain(const std::string& name, T& value);
    /// The same for an object that is made up. Without a style of its own it takes the one that is named as its type.
    const JsonObject& LookOf(const std::string& name, const ObjectType& type);
    void LogUnreadable(const std::string& name) const;

    void FillReference(const std::string& name, void* reference, const ObjectType& type);
    void FillEvent(const std::string& name, std::vector<WiredListener>& wired);
    /// Of exactly that type.
    static Object* FindOn(const GameObject& object, const ObjectType& type);
    static Object* FindAbove(const GameObject* object, const ObjectType& type);
    Object& MakeUp(const std::string& name, const ObjectType& type);
    void Fill(const std::string& name, Object& target, const ObjectType& type);

    std::size_t SizeOfList(const std::string& name, std::size_t defaultSize);
    const JsonObject& NameElements(const std::string& name, std::size_t size);
    template <class List>
    void FillElements(const std::string& name, List& list);

    /// What the file says of the object itself, beside the fields of its component.
    void ReadObject(GameObject& object);
    /// False when the file says nothing of its place.
    bool ReadTransform(Transform& transform);
    void ReadComponents(GameObject& object);
    void ReadChildren(GameObject& object);

    /// Once all objects are there. A mistake is logged with its key, and the other steps go on.
    void Later(std::vector<Step>& steps, const std::string& name, std::function<void()> run);
    void Run(const std::vector<Step>& steps) const;

    void Connect(void* reference, const ObjectType& type, const Json& where) const;
    const MadeUpObject& FindMadeUp(const std::string& name) const;
    GameObject& FindObject(const std::string& where) const;
    WiredListener Wire(const std::string& call) const;
    void ReportUnread(const JsonObject& object, const std::string& path) const;

    GameObject& root;
    const TypeTable& types;
    const std::string source;
    SceneStyles& styles;
    const JsonObject file;
    Place place;
    bool isRootActive = true;
    Component* rootComponent = nullptr;
    std::map<std::string, MadeUpObject> madeUp;
    Arrangement arrangement;
    std::vector<Step> moves, orders, connections; // done in this order
    std::deque<Elements> elements;
    std::set<const Json*> read, readWhole; // whole: with all that is in it
};

/// Builds the tree of a scene file. The scene is not awake yet.
void BuildScene(Scene& scene, const TypeTable& types, const std::string& text);

/// What the loader has to do for a field: read it, connect it when the file says so, or build objects for it.
enum class FieldKind { Plain, Connected, Built };

template <class T>
inline constexpr FieldKind KIND_OF_VALUE = FieldKind::Plain;
template <class T>
inline constexpr FieldKind KIND_OF_VALUE<Ref<T>> = FieldKind::Built;
template <class T>
inline constexpr FieldKind KIND_OF_VALUE<Maybe<T>> = FieldKind::Connected;
template <class T>
inline constexpr FieldKind KIND_OF_VALUE<Template<T>> = FieldKind::Connected;
template <class... Arguments>
inline constexpr FieldKind KIND_OF_VALUE<EventOf<Arguments...>> = FieldKind::Connected;

template <class T>
struct ElementOf {
    using Type = T;
};
template <class T>
struct ElementOf<std::vector<T>> : ElementOf<T> {};
template <class T, std::size_t SIZE>
struct ElementOf<std::array<T, SIZE>> : ElementOf<T> {};

/// Of lists and records that of what they hold.
template <class T>
consteval FieldKind KindOf() {
    using Element = typename ElementOf<T>::Type;
    FieldKind kind = KIND_OF_VALUE<Element>;
    if constexpr (KIND_OF_VALUE<Element> == FieldKind::Plain && Record<Element>) {
        constexpr Unbuilt<Element> record;
        Element::VisitFields(
            record.value, [&kind]<class Field>(const char*, const Field&) { kind = std::max(kind, KindOf<Field>()); });
    }
    return kind;
}

template <class T>
const ObjectType& ObjectType::Of() {
    constexpr bool IS_OBJECT = std::same_as<T, GameObject>;
    constexpr bool IS_TRANSFORM = std::same_as<T, Transform>;
    constexpr auto add = [](GameObject& object) -> Object& {
        if constexpr (IS_OBJECT)
            return object;
        else if constexpr (IS_TRANSFORM)
            return object.GetTransform();
        else
            return object.Add<T>();
    };
    constexpr auto fill = [](SceneFiller& filler, Object& target) {
        if constexpr (!IS_OBJECT && !IS_TRANSFORM) // the keys of these are read for every object
            filler.Fill(static_cast<T&>(target));
    };
    constexpr auto find = [](const GameObject& object) -> Object* {
        if constexpr (IS_OBJECT)
            return const_cast<GameObject*>(&object);
        else
            return object.Get<T>();
    };
    constexpr auto refer = [](void* reference, Object* target) {
        T* const referred = dynamic_cast<T*>(target);
        const bool fits = referred || !target;
        if (fits)
            *static_cast<Ref<T>*>(reference) = referred;
        return fits;
    };
    static constexpr ObjectType TYPE{.type = typeid(T),
                                     .isShared = !IS_OBJECT && !IS_TRANSFORM && !std::derived_from<T, ToolkitComponent>,
                                     .add = add,
                                     .fill = fill,
                                     .find = find,
                                     .refer = refer};
    return TYPE;
}

template <class T>
void TypeTable::Add(const std::string& name) {
    components[name] = &ObjectType::Of<T>();
}

template <class T>
void SceneFiller::Fill(T& component) {
    T::VisitFields(component, *this);
    if constexpr (requires { component.MadeUp(); })
        component.MadeUp();
}

template <class T>
bool SceneFiller::ReadPlain(const std::string& name, T& value) {
    const Json* const said = SaidWhole(name);
    if (said) {
        try {
            JsonReader().Read(*said, value);
        } catch (...) {
            LogUnreadable(name);
        }
    }
    return said;
}

template <class T>
void SceneFiller::operator()(const char* name, T& value) {
    if constexpr (KindOf<T>() != FieldKind::Plain) {
        const Place outer = place;
        place = {outer.parent, &SaidFields(name), outer.path + name + "."};
        T::VisitFields(value, *this);
        place = outer;
    } else {
        ReadPlain(name, value);
    }
}

template <class T>
void SceneFiller::operator()(const char* name, std::vector<T>& list) {
    if constexpr (KindOf<T>() != FieldKind::Plain) {
        list.resize(SizeOfList(name, KindOf<T>() == FieldKind::Built ? 3 : 0));
        FillElements(name, list);
    } else {
        ReadPlain(name, list);
    }
}

template <class T, std::size_t SIZE>
void SceneFiller::operator()(const char* name, std::array<T, SIZE>& list) {
    if constexpr (KindOf<T>() != FieldKind::Plain)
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
        (*this)((name + std::to_string(i)).c_str(), list[i]);
    place = outer;
}
