#include "engine/loading/SceneFiller.hpp"

#include "engine/core/Log.hpp"
#include "engine/core/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Layout.hpp"

#include <cmath>

namespace {

const JsonObject NOTHING_SAID;

JsonObject ExpandKeys(const JsonObject& object);

Json ExpandKeysIn(const Json& value) {
    if (const auto* object = value.As<JsonObject>())
        return ExpandKeys(*object);
    const auto* list = value.As<JsonArray>();
    if (!list)
        return value;
    JsonArray expanded;
    for (const Json& element : *list)
        expanded.push_back(ExpandKeysIn(element));
    return expanded;
}

/// Keys with dots become objects in objects: {"a.b": 1} is {"a": {"b": 1}}.
JsonObject ExpandKeys(const JsonObject& object) {
    JsonObject expanded;
    for (std::size_t i = 0; i < object.Names().size(); i++) {
        const std::string& name = object.Names()[i];
        Json value = ExpandKeysIn(object.Values()[i]);
        JsonObject* target = &expanded;
        std::size_t start = 0;
        for (std::size_t dot = name.find('.'); dot != name.npos; dot = name.find('.', start)) {
            const std::string step = name.substr(start, dot - start);
            if (!target->Find(step))
                target->Add(step, JsonObject());
            target = target->Find(step)->As<JsonObject>();
            if (!target)
                throw std::runtime_error("the key " + name + " goes into something that is not an object");
            start = dot + 1;
        }
        Json* const present = target->Find(name.substr(start));
        auto* const presentFields = present ? present->As<JsonObject>() : nullptr;
        const auto* addedFields = value.As<JsonObject>();
        if (presentFields && addedFields)
            for (std::size_t field = 0; field < addedFields->Names().size(); field++)
                presentFields->Add(addedFields->Names()[field], addedFields->Values()[field]);
        else
            target->Add(name.substr(start), std::move(value));
    }
    return expanded;
}

Vector2 AnchorOf(const std::string& name) {
    const auto has = [&name](const char* word) { return name.find(word) != name.npos; };
    return {has("left") ? 0.0f : has("right") ? 1.0f : 0.5f, has("bottom") ? 0.0f : has("top") ? 1.0f : 0.5f};
}

}

SceneFiller::SceneFiller(GameObject& root, const TypeTable& types, std::string source, const JsonObject& file)
    : root(root), types(types), source(std::move(source)), file(ExpandKeys(file)), place{&root, &this->file, ""} {}

Component& SceneFiller::Build() {
    const Json* const component = Said("component");
    if (!component)
        throw std::runtime_error("no component is named");
    rootComponent = &types[TextOf(*component)](root, *this);
    place = {&root, &file, ""};
    ReadObject(root);
    Arrange();
    for (std::size_t i = 0; i < later.size(); i++)
        Guard(source + ", " + later[i].first, later[i].second);
    ReportUnread(file, "");
    for (const JsonObject& named : elements)
        ReportUnread(named, "");
    return *rootComponent;
}

const Json* SceneFiller::Said(const std::string& name) {
    const Json* const said = place.said->Find(name);
    read.insert(said);
    return said;
}

const JsonObject& SceneFiller::SaidFields(const std::string& name) {
    const Json* const said = Said(name);
    const auto* fields = said ? said->As<JsonObject>() : nullptr;
    return fields ? *fields : NOTHING_SAID;
}

/// As if each element were a field: the first of `tabs` is "tabs0". It stands in the list, or beside it under that
/// name.
const JsonObject& SceneFiller::NameElements(const std::string& name, std::size_t size) {
    const Json* const said = Said(name);
    const auto* given = said ? said->As<JsonArray>() : nullptr;
    JsonObject& named = elements.emplace_back();
    for (std::size_t i = 0; i < size; i++) {
        const std::string elementName = name + std::to_string(i);
        const Json* const beside = Said(elementName);
        readWhole.insert(beside);
        if (given && i < given->size())
            named.Add(elementName, (*given)[i]);
        else if (beside)
            named.Add(elementName, *beside);
    }
    return named;
}

std::string SceneFiller::TextOf(const Json& value) {
    std::string text;
    JsonReader().Read(value, text);
    return text;
}

void SceneFiller::Later(const std::string& name, std::function<void()> step) {
    later.emplace_back(place.path + name, std::move(step));
}

void SceneFiller::ReadObject(GameObject& object) {
    const bool isPlaced = ReadTransform(object.GetTransform());
    if (!isPlaced && &object != &root)
        unplaced.push_back(&object);
    if (const Json* active = Said("active"))
        object.SetActive(*active != Json(false));
    if (const Json* layer = Said("layer"))
        JsonReader().Read(*layer, object.layer);
    if (const Json* index = Said("index")) {
        std::size_t place = 0;
        JsonReader().Read(*index, place);
        object.SetSiblingIndex(place);
    }
    if (const Json* above = Said("in")) {
        GameObject* const moved = &object;
        const std::string where = TextOf(*above);
        moves.emplace_back(place.path + "in", [this, moved, where] { moved->SetParent(*Resolve<GameObject>(where)); });
    }
    ReadComponents(object);
    ReadChildren(object);
}

/// False when the file says nothing of the object's place.
bool SceneFiller::ReadTransform(Transform& transform) {
    bool isPlaced = false;
    if (const Json* anchor = Said("anchor")) {
        isPlaced = true;
        const std::string name = TextOf(*anchor);
        if (name == "stretch")
            transform.Stretch();
        else
            transform.anchorMin = transform.anchorMax = transform.pivot = AnchorOf(name);
    }
    const auto readField = [&](const char* key, auto& field) {
        if (const Json* said = Said(key)) {
            isPlaced = true;
            JsonReader().Read(*said, field);
        }
    };
    Transform::VisitFields(transform, readField);
    readField("position", transform.anchoredPosition);
    readField("size", transform.sizeDelta);
    float degrees = NAN;
    readField("rotation", degrees);
    if (!std::isnan(degrees))
        transform.localRotation = Quaternion::Euler({0, 0, degrees});
    return isPlaced;
}

void SceneFiller::ReadComponents(GameObject& object) {
    const JsonObject& components = SaidFields("add");
    const Place outer = place;
    for (const std::string& name : components.Names()) {
        place = {&object, &components, outer.path};
        place.said = &SaidFields(name); // looked up among the components
        types[name](object, *this);
    }
    place = outer;
}

void SceneFiller::ReadChildren(GameObject& object) {
    const JsonObject& children = SaidFields("objects");
    const Place outer = place;
    for (const std::string& name : children.Names()) {
        place.said = &children;
        GameObject& child = object.AddChild(name);
        madeUp[outer.path + name] = {&child, &child};
        madeUp.emplace(name, MadeUpObject{&child, &child}); // found by its short name too
        place = {&child, &SaidFields(name), outer.path + name + "."};
        ReadObject(child);
    }
    place = outer;
}

const SceneFiller::MadeUpObject& SceneFiller::FindMadeUp(const std::string& name) const {
    const auto found = madeUp.find(name);
    if (found == madeUp.end())
        throw std::runtime_error("nothing was made up for @" + name);
    return found->second;
}

/// "OnTab", "OnTab(2)", "OnName('text')" of the root component, "@list.OnClear" of another one.
WiredListener SceneFiller::Wire(const std::string& call) const {
    const std::size_t open = call.find('(');
    std::string name = call.substr(0, open);
    Component* target = rootComponent;
    if (const std::size_t dot = name.rfind('.'); name.starts_with('@') && dot != name.npos) {
        target = Resolve<Component>(name.substr(0, dot));
        name = name.substr(dot + 1);
    }
    const auto& operations = target->GetType().operations;
    const auto operation = operations.find(name);
    if (operation == operations.end())
        throw std::runtime_error(target->GetType().name + " has no operation " + name);

    WiredListener listener{target, &operation->second, {}};
    if (open == call.npos)
        return listener;
    const std::string constant = call.substr(open + 1, call.rfind(')') - open - 1);
    if (constant == "true" || constant == "false")
        listener.constant = constant == "true";
    else if (constant.starts_with('\''))
        listener.constant = constant.substr(1, constant.size() - 2);
    else
        listener.constant = std::stod(constant);
    return listener;
}

/// What the file gives no place to lies in rows and columns, so that all of it can be seen and touched.
void SceneFiller::Arrange() {
    constexpr std::size_t MAX_ROWS = 20;
    constexpr Vector2 GAP{12, 8};
    for (const auto& [name, move] : moves)
        Guard(source + ", " + name, move);
    std::vector<std::pair<GameObject*, std::vector<GameObject*>>> groups;
    for (GameObject* object : unplaced) {
        const bool isUntouched = object->GetTransform().anchorMin == object->GetTransform().anchorMax &&
                                 object->GetTransform().sizeDelta == Vector2();
        if (!isUntouched)
            continue; // its component has placed it
        auto group = std::ranges::find(groups, object->Parent(), &decltype(groups)::value_type::first);
        if (group == groups.end())
            group = groups.insert(groups.end(), {object->Parent(), {}});
        group->second.push_back(object);
    }
    for (const auto& [parent, objects] : groups) {
        const std::size_t columns = (objects.size() + MAX_ROWS - 1) / MAX_ROWS;
        const std::size_t rows = (objects.size() + columns - 1) / columns;
        const Vector2 cell{1.0f / static_cast<float>(columns), 1.0f / static_cast<float>(rows)};
        for (std::size_t i = 0; i < objects.size(); i++) {
            Transform& transform = objects[i]->GetTransform();
            const Vector2 corner{static_cast<float>(i / rows), static_cast<float>(rows - 1 - i % rows)};
            transform.anchorMin = corner * cell;
            transform.anchorMax = transform.anchorMin + cell;
            transform.sizeDelta = objects.size() > 1 ? -GAP : Vector2();
        }
    }
}

void SceneFiller::ReportUnread(const JsonObject& object, const std::string& path) const {
    for (std::size_t i = 0; i < object.Names().size(); i++) {
        const Json& value = object.Values()[i];
        const std::string key = path + object.Names()[i];
        if (!read.contains(&value))
            Log(source, "nothing reads the key " + key);
        else if (const auto* inner = value.As<JsonObject>(); inner && !readWhole.contains(&value))
            ReportUnread(*inner, key + ".");
    }
}

void BuildScene(Scene& scene, const TypeTable& types, const std::string& text) {
    GameObject& root = scene.Root();
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    const Json file = Json::Parse(text);
    const auto* fields = file.As<JsonObject>();
    if (!fields)
        throw std::runtime_error("not an object");
    SceneFiller(root, types, "scene " + scene.Name(), *fields).Build();
    Layout::Rebuild(root); // what wakes finds everything in its place
}
