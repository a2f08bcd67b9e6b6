#include "engine/assets/DataAsset.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetStore.hpp"
#include "engine/core/Scenes.hpp"

std::shared_ptr<const DataAsset> DataAsset::Read(const std::string& name) {
    const Scenes& scenes = Application::Current().GetScenes();
    const Json said = Json::Parse(scenes.GetContent().Read("data/" + name + ".json"));
    std::string className;
    if (const auto* fields = said.As<JsonObject>())
        JsonReader().ReadField(*fields, "class", className);
    const std::shared_ptr<DataAsset> data = scenes.Types().DataMakerOf(className)(said);
    data->name = name.substr(name.rfind('/') + 1);
    return data;
}

Asset<DataAsset> DataAsset::Named(const std::string& name) {
    return Application::Current().GetData().Get(name);
}
