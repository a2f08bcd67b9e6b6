#include "engine/assets/DataAsset.hpp"

#include "engine/assets/AssetSource.hpp"

std::shared_ptr<const DataAsset> DataAsset::Read(const std::string& name, const std::string& text) {
    const Json said = Json::Parse(text);
    std::string className;
    if (const auto* fields = said.As<JsonObject>())
        JsonReader().ReadField(*fields, "class", className);
    const std::shared_ptr<DataAsset> data = AssetSource::Current().Types().DataMakerOf(className)(said);
    data->name = name.substr(name.rfind('/') + 1);
    return data;
}

Asset<DataAsset> DataAsset::Named(const std::string& name) {
    return NamedAsset<DataAsset>(name);
}
