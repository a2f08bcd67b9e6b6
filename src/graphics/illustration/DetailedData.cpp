#include "graphics/illustration/DetailedData.hpp"

#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"

std::shared_ptr<const DetailedData> DetailedData::Of(const std::string& assetName) {
    return Application::Current().GetAssets()->Load<DataAsset>(NameOf(assetName)).As<DetailedData>().Get();
}
