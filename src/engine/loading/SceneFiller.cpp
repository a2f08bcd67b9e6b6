#include "engine/loading/SceneFiller.hpp"

#include "engine/Application.hpp"
#include "engine/core/Log.hpp"
#include "engine/core/Scene.hpp"
#include "engine/loading/SceneStyles.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Layout.hpp"

#include <algorithm>
#include <sstream>

namespace {

const JsonObject NOTHING_SAID;

std::string TextOf(const Json& value) {
    std::string text;
    JsonReader().Read(value, text);
    return text;
}

struct WrittenAnchor {
    Vector2 side{0.5f, 0.5f};
    Vector2 growth; // 1 along the ways in which it grows
};

/// "top left", "bottom", "center", "top tall"
WrittenAnchor AnchorOf(const std::string& name) {
    struct Side {
        float Vector2::* axis;
        float place;
    };
    static const std::map<std::string, Side> SIDES{{"left", {&Vector2::x, 0}},
                                                   {"right", {&Vector2::x, 1}},
                                                   {"bottom", {&Vector2::y, 0}},
                                                   {"top", {&Vector2::y, 1}},
                                                   {"center", {&Vector2::x, 0.5f}}};
    WrittenAnchor anchor;
    std::istringstream words(name);
    for (std::string word; words >> word;) {
        if (word == "tall" || word == "wide") {
            (word == "tall" ? anchor.growth.y : anchor.growth.x) = 1;
            continue;
        }
        const auto side = SIDES.find(word);
        if (side == SIDES.end())
            throw std::runtime_error("no anchor is called " + word);
        anchor.side.*side->second.axis = side->second.place;
    }
    return anchor;
}

/// What stands between the brackets: 2, true or 'text'.
OperationValue ConstantOf(std::string_view text) {
    if (text == "true" || text == "false")
        return text == "true";
    if (text.size() >= 2 && text.front() == '\'' && text.back() == '\'')
        return std::string(text.substr(1, text.size() - 2));
    return ParseNumber<double>(text);
}

}

SceneFiller::SceneFiller(GameObject& root, const TypeTable& types, std::string source, const JsonObject& file)
    : root(root), types(types), source(std::move(source)), styles(Application::Current().GetScenes().Styles()),
      file(styles.WriteOut(file)), place{&root, &this->file, ""} {}

Component& SceneFiller::Build() {
    const Json* const component = Said("component");
    if (!component)
        throw std::runtime_error("no component is named");
    const ObjectType& type = types[TextOf(*component)];
    rootComponent = &static_cast<Component&>(type.add(root));
    Fill("component", *rootComponent, type);
    place = {&root, &file, ""};
    ReadObject(root);
    Run(moves);
    Run(orders);
    arrangement.LayOut(styles);
    Run(connections);
    ReportUnread(file, "");
    for (const Elements& list : elements)
        ReportUnread(list.said, list.path);
    return *rootComponent;
}

const Json* SceneFiller::Said(const std::string& name) {
    const Json* const said = place.said->Find(name);
    read.insert(said);
    return said;
}

const Json* SceneFiller::SaidWhole(const std::string& name) {
    const Json* const said = Said(name);
    readWhole.insert(said);
    return said;
}

const JsonObject& SceneFiller::SaidFields(const std::string& name) {
    const Json* const said = Said(name);
    const auto* fields = said ? said->As<JsonObject>() : nullptr;
    if (said && !fields)
        Log(source, place.path + name + " takes an object with fields");
    return fields ? *fields : NOTHING_SAID;
}

const JsonObject& SceneFiller::LookOf(const std::string& name, const ObjectType& type) {
    const JsonObject& said = SaidFields(name);
    const auto* const usual = said.Find("style") ? nullptr : styles.Find(TypeName(type.type));
    if (!usual)
        return said;
    SaidWhole(name);
    JsonObject& look = elements.emplace_back(place.path + name + ".", said).said;
    AddMissing(look, *usual);
    return look;
}

void SceneFiller::LogUnreadable(const std::string& name) const {
    LogException(source + ", " + place.path + name);
}

void SceneFiller::FillReference(const std::string& name, void* reference, const ObjectType& type) {
    const Json* const said = Said(name);
    Object* const above = said || !type.isShared ? nullptr : FindAbove(place.parent, type);
    if (said && !said->As<JsonObject>())
        Later(connections, name, [this, reference, &type, said] { Connect(reference, type, *said); });
    else
        type.refer(reference, above ? above : &MakeUp(name, type));
}

void SceneFiller::FillEvent(const std::string& name, std::vector<WiredListener>& wired) {
    if (const Json* said = Said(name))
        Later(connections, name, [this, &wired, said] { wired.push_back(Wire(TextOf(*said))); });
}

Object* SceneFiller::FindOn(const GameObject& object, const ObjectType& type) {
    for (const auto& component : object.Components())
        if (const Component& candidate = *component; typeid(candidate) == type.type)
            return component.get();
    return nullptr;
}

Object* SceneFiller::FindAbove(const GameObject* object, const ObjectType& type) {
    for (; object; object = object->Parent())
        if (Object* const found = FindOn(*object, type))
            return found;
    return nullptr;
}

Object& SceneFiller::MakeUp(const std::string& name, const ObjectType& type) {
    GameObject& child = place.parent->AddChild(name);
    Object& target = type.add(child);
    const Place outer = place;
    const Place inner{&child, &LookOf(name, type), outer.path + name + "."};
    madeUp[outer.path + name] = {&child, &target};
    place = inner;
    Fill(outer.path + name, target, type);
    place = inner;
    ReadObject(child);
    place = outer;
    if (styles.FindHolder(name)) {
        child.GetTransform().Stretch();
        place.parent = &child;
    }
    return target;
}

/// A component that fails to add what it always has must not cost the rest of the scene.
void SceneFiller::Fill(const std::string& name, Object& target, const ObjectType& type) {
    Guard(source + ", " + name, [&] { type.fill(*this, target); });
}

/// As many elements as the file counts or lists.
std::size_t SceneFiller::SizeOfList(const std::string& name, std::size_t defaultSize) {
    const Json* const said = Said(name);
    if (!said)
        return defaultSize;
    if (const auto* given = said->As<JsonArray>())
        return given->size();
    const auto* count = said->As<std::int64_t>();
    if (count && *count >= 0)
        return static_cast<std::size_t>(*count);
    if (!said->IsNull())
        Log(source, place.path + name + " takes a number or a list");
    return 0;
}

/// As if each element were a field: the first of `tabs` is "tabs0". What the file says of it stands in the list, beside
/// it under that name, or both.
const JsonObject& SceneFiller::NameElements(const std::string& name, std::size_t size) {
    const Json* const said = Said(name);
    const auto* given = said ? said->As<JsonArray>() : nullptr;
    JsonObject& named = elements.emplace_back(place.path, JsonObject()).said;
    for (std::size_t i = 0; i < std::max(size, given ? given->size() : 0); i++) {
        const std::string elementName = name + std::to_string(i);
        if (given && i < given->size())
            MergeKey(named, elementName, (*given)[i]);
        if (const Json* beside = i < size ? SaidWhole(elementName) : nullptr)
            MergeKey(named, elementName, *beside);
    }
    return named;
}

void SceneFiller::Later(std::vector<Step>& steps, const std::string& name, std::function<void()> run) {
    steps.push_back({place.path + name, std::move(run)});
}

void SceneFiller::Run(const std::vector<Step>& steps) const {
    for (const Step& step : steps)
        Guard(source + ", " + step.key, step.run);
}

void SceneFiller::ReadObject(GameObject& object) {
    const bool isPlaced = ReadTransform(object.GetTransform());
    if (&object != &root)
        arrangement.Add(object, isPlaced);
    else if (!isPlaced && root.Parent())
        root.GetTransform().Stretch();
    if (bool isActive = true; &object == &root)
        ReadPlain("active", isRootActive);
    else if (ReadPlain("active", isActive))
        object.SetActive(isActive);
    ReadPlain("layer", object.layer);
    if (std::size_t index = 0; ReadPlain("index", index))
        Later(orders, "index", [&object, index] { object.SetSiblingIndex(index); });
    if (std::string above; ReadPlain("in", above))
        Later(moves, "in", [this, &object, above] { object.SetParent(FindObject(above)); });
    ReadComponents(object);
    ReadChildren(object);
}

bool SceneFiller::ReadTransform(Transform& transform) {
    constexpr Vector2 USUAL_SCREEN{1080, 1920};
    bool isPlaced = false;
    Vector2 growth;
    if (std::string anchor; ReadPlain("anchor", anchor)) {
        isPlaced = true;
        if (anchor == "stretch")
            transform.Stretch();
        else
            Guard(source + ", " + place.path + "anchor", [&] {
                const auto [side, ways] = AnchorOf(anchor);
                growth = ways;
                transform.pivot = side;
                transform.anchorMin = side * (Vector2{1, 1} - growth);
                transform.anchorMax = transform.anchorMin + growth;
            });
    }
    const auto readPlace = [&](std::string_view key, auto& field) {
        const bool isPlace = !key.starts_with("local"); // a scale or a rotation is none
        isPlaced = (ReadPlain(std::string(key), field) && isPlace) || isPlaced;
    };
    Transform::VisitFields(transform, readPlace);
    readPlace("position", transform.anchoredPosition);
    readPlace("size", transform.sizeDelta);
    transform.sizeDelta = transform.sizeDelta - growth * USUAL_SCREEN;
    if (float degrees = 0; ReadPlain("rotation", degrees))
        transform.localRotation = Quaternion::Euler({0, 0, degrees});
    return isPlaced;
}

void SceneFiller::ReadComponents(GameObject& object) {
    const JsonObject& components = SaidFields("add");
    const Place outer = place;
    for (const std::string& name : components.Names()) {
        place = {&object, &components, outer.path + "add."};
        const JsonObject& fields = SaidFields(name);
        place = {&object, &fields, outer.path};
        Guard(source + ", " + outer.path + "add." + name, [&] {
            const ObjectType& type = types[name];
            Object* const madeUp = FindOn(object, type); // such as the picture of a control
            type.fill(*this, madeUp ? *madeUp : type.add(object));
        });
    }
    place = outer;
}

/// One that the file only switches off, in case that its style has one, is left out.
void SceneFiller::ReadChildren(GameObject& object) {
    const JsonObject& children = SaidFields("objects");
    const Place outer = place;
    for (const std::string& name : children.Names()) {
        const auto* const said = FindIn<JsonObject>(children, name);
        const auto* const isActive = said && said->Names().size() == 1 ? FindIn<bool>(*said, "active") : nullptr;
        if (isActive && !*isActive) {
            readWhole.insert(children.Find(name));
            read.insert(children.Find(name));
            continue;
        }
        GameObject& child = object.AddChild(name);
        madeUp[outer.path + name] = {&child, &child};
        madeUp.emplace(name, MadeUpObject{&child, &child}); // found by its short name too
        place = {&object, &children, outer.path + "objects."};
        const JsonObject& fields = SaidFields(name);
        place = {&child, &fields, outer.path + name + "."};
        ReadObject(child);
    }
    place = outer;
}

/// To null, to a path below the root, or to another field: "@button". The file has the last word, after MadeUp.
void SceneFiller::Connect(void* reference, const ObjectType& type, const Json& where) const {
    if (where.IsNull()) {
        type.refer(reference, nullptr);
        return;
    }
    const std::string name = TextOf(where);
    if (name.starts_with('@') && type.refer(reference, FindMadeUp(name.substr(1)).target))
        return;
    Object* const found = type.find(FindObject(name));
    if (!found)
        throw std::runtime_error("no " + TypeName(type.type) + " at " + name);
    type.refer(reference, found);
}

const SceneFiller::MadeUpObject& SceneFiller::FindMadeUp(const std::string& name) const {
    const auto found = madeUp.find(name);
    if (found == madeUp.end())
        throw std::runtime_error("nothing was made up for @" + name);
    return found->second;
}

GameObject& SceneFiller::FindObject(const std::string& where) const {
    if (where.starts_with('@'))
        return *FindMadeUp(where.substr(1)).gameObject;
    if (GameObject* found = root.Find(where))
        return *found;
    throw std::runtime_error("no object at " + where);
}

/// "OnTab", "OnTab(2)", "OnName('text')" of the root component, "@list.OnClear" of another one.
WiredListener SceneFiller::Wire(const std::string& call) const {
    const std::size_t open = call.find('(');
    std::string name = call.substr(0, open);
    Component* target = rootComponent;
    if (const std::size_t dot = name.rfind('.'); name.starts_with('@') && dot != name.npos) {
        const MadeUpObject& made = FindMadeUp(name.substr(1, dot - 1));
        target = dynamic_cast<Component*>(made.target);
        if (!target)
            throw std::runtime_error("no component at " + name.substr(0, dot));
        name = name.substr(dot + 1);
    }
    const auto& operations = target->GetType().operations;
    const auto operation = operations.find(name);
    if (operation == operations.end())
        throw std::runtime_error(target->GetType().name + " has no operation " + name);

    WiredListener listener{target, &operation->second, {}};
    if (open == call.npos)
        return listener;
    if (!call.ends_with(')'))
        throw std::runtime_error("a bracket is open in " + call);
    listener.constant = ConstantOf(std::string_view(call).substr(open + 1, call.size() - open - 2));
    return listener;
}

void SceneFiller::ReportUnread(const JsonObject& object, const std::string& path) const {
    for (std::size_t i = 0; i < object.Names().size(); i++) {
        const std::string& name = object.Names()[i];
        const Json& value = object.Values()[i];
        const bool isStyle = name == "style", isKnownStyle = isStyle && value.As<bool>();
        if (isKnownStyle)
            continue;
        if (!read.contains(&value))
            Log(source, isStyle ? path + "style: styles.json has no " + value.ToString()
                                : "nothing reads the key " + path + name);
        else if (const auto* inner = value.As<JsonObject>(); inner && !readWhole.contains(&value))
            ReportUnread(*inner, path + name + ".");
    }
}

void BuildScene(Scene& scene, const TypeTable& types, const std::string& text) {
    GameObject& root = scene.Root();
    root.Add<Canvas>().FitToScreen(); // what is made up is laid out in its room
    root.Add<CanvasGroup>();
    const Json file = Json::Parse(text);
    const auto* fields = file.As<JsonObject>();
    if (!fields)
        throw std::runtime_error("not an object");
    SceneFiller filler(root, types, "scene " + scene.Name(), *fields);
    filler.Build();
    if (!filler.IsRootActive())
        root.SetActive(false);
    Layout::Rebuild(root); // what wakes finds everything in its place
}
