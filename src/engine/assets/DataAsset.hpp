#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/core/TypeTable.hpp"
#include "engine/math/Fields.hpp"
#include "engine/records/Records.hpp"

#include <memory>
#include <string>

/// Settings that designers write, read from "data/<name>.json":
///
///     {"class": "BannerData", "sprite": "banners/spring", "next": "banners/summer", "seconds": 5}
///
/// Fields of type Asset<T> refer to other assets by name. Each class stands in the type table.
class DataAsset {
public:
    virtual ~DataAsset() = default;
    FIELDS()

    /// Without the folders that the file lies in.
    const std::string& Name() const { return name; }

    static std::string FileOf(const std::string& name) { return "data/" + name + ".json"; }
    /// From the file's text. Throws when it is malformed.
    static std::shared_ptr<const DataAsset> Read(const std::string& name, const std::string& text);
    static Asset<DataAsset> Named(const std::string& name);

private:
    std::string name;
};

template <class... T>
void TypeTable::AddData() {
    ((dataMakers[NameOf(typeid(T))] = [](const Json& said) -> std::shared_ptr<DataAsset> {
         auto data = std::make_shared<T>();
         JsonReader().Read(said, *data);
         return data;
     }),
     ...);
}
