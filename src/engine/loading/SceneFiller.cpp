#include "engine/loading/SceneFiller.hpp"

#include "engine/core/Scene.hpp"

void BuildScene(Scene& scene, const TypeTable& types, const std::string& file) {
    simdjson::dom::parser parser;
    const SceneFiller::Json content = parser.parse(file);
    GameObject& root = scene.Root();
    root.GetTransform().sizeDelta = {1080, 1920};
    root.GetTransform().anchoredPosition = Vector2{540, 960};
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    SceneFiller filler(root, content);
    const std::string_view component = content["component"];
    types[std::string(component)](root, filler);
    filler.Finish();
}

void SceneFiller::Finish() {
    for (const auto& step : later)
        step();
}

void SceneFiller::operator()(const std::string& name, std::vector<std::string>& list) {
    const std::optional<Json> said = Said(name);
    if (!said)
        return;
    list.clear();
    for (const Json text : simdjson::dom::array(*said))
        list.push_back(TextOf(text));
}

WiredListener SceneFiller::Wire(const std::string& call) const {
    const auto operation = rootComponent->GetType().operations.find(call);
    if (operation == rootComponent->GetType().operations.end())
        throw std::runtime_error("no operation " + call);
    return {rootComponent, &operation->second, {}};
}

void PlaceMadeUp(GameObject& object) {
    constexpr Vector2 SIZE{600, 80};
    constexpr float TOP = 800;
    const float place = static_cast<float>(object.SiblingIndex());
    object.GetTransform().sizeDelta = SIZE;
    object.GetTransform().anchoredPosition = Vector2{0, TOP - place * SIZE.y};
}

std::optional<SceneFiller::Json> SceneFiller::Said(const std::string& name) const {
    Json value;
    if (file[prefix + name].get(value) != simdjson::SUCCESS)
        return std::nullopt;
    return value;
}

/// The file speaks of the field itself or of something in it.
bool SceneFiller::IsNamed(const std::string& name) const {
    const std::string whole = prefix + name;
    for (const auto& [key, value] : simdjson::dom::object(file))
        if (key == whole || key.starts_with(whole + "."))
            return true;
    return false;
}

void SceneFiller::MoveLater(GameObject& child, const std::string& where) {
    later.push_back([this, &child, where] { child.SetParent(*madeUp.at(where.substr(1)).gameObject); });
}
