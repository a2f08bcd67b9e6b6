#include "engine/loading/Instantiate.hpp"

#include "engine/Application.hpp"
#include "engine/loading/SceneFiller.hpp"

GameObject& InstantiateTemplate(const std::string& name, GameObject& parent) {
    const Scenes& scenes = Application::Current().GetScenes();
    const Json file = Json::Parse(scenes.GetContent().Read("templates/" + name + ".json"));
    const auto* fields = file.As<JsonObject>();
    if (!fields)
        throw std::runtime_error("template " + name + " is not an object");
    GameObject& made = parent.AddChild(name);
    made.SetActive(false);
    SceneFiller(made, scenes.Types(), "template " + name, *fields).Build();
    Layout::Rebuild(made);
    const Json* const active = fields->Find("active");
    made.SetActive(!active || *active != Json(false));
    return made;
}
