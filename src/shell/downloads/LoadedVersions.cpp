#include "data/player/Account.hpp"

#include "assets/bundles/AssetBundleManager.hpp"
#include "data/DataBaseRoot.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

bool Mirror::VersionData::IsDataUpdateRequired() const {
    const auto isOld = [](std::int32_t loaded, std::int32_t required) {
        return loaded > 0 && required > 0 && loaded != required;
    };
    return isOld(DataBaseRoot::Instance()->MasterData->loader->LocalVersion(), masterDataRequireVersion) ||
           isOld(AssetBundleManager::Instance()->ContentsVersion(), assetBundleRequireVersion);
}
