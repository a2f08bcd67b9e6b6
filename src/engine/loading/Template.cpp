#include "engine/loading/Template.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Layout.hpp"

GameObject& InstantiateTemplate(const std::string& name, GameObject& parent, bool (*fits)(const GameObject& made)) {
    const Scenes& scenes = Application::Current().GetScenes();
    const Json file = Json::Parse(Application::Current().GetAssets()->Read("templates/" + name + ".json"));
    const auto* fields = file.As<JsonObject>();
    if (!fields)
        throw std::runtime_error("template " + name + " is not an object");
    GameObject& made = parent.AddChild(name.substr(name.rfind('/') + 1) + "(Clone)");
    made.SetActive(false);
    try {
        SceneFiller filler(made, scenes.Types(), "template " + name, *fields);
        const Component& component = filler.Build();
        if (!fits(made))
            throw std::runtime_error("template " + name + " holds another class: " + component.GetType().name);
        Layout::Rebuild(made);
        made.SetActive(filler.IsRootActive());
    } catch (...) {
        Application::Current().GetObjects().DestroyImmediate(made);
        throw;
    }
    return made;
}
