#include "shell/downloads/DownloadSizeChecker.hpp"

#include "assets/bundles/AssetBundleManager.hpp"

#include <algorithm>

float DownloadSizeChecker::DoWork() {
    const AssetBundleManager& manager = *AssetBundleManager::Instance();
    if (isDone)
        return 1;
    if (std::exchange(workedFrame, workedFrame + 1) < 0) {
        if (manager.Catalog())
            names = manager.Catalog()->GetAllAssetBundlesUnique();
        return 0;
    }
    const std::size_t share = std::max<std::size_t>(names.size() / std::size_t(takeFrame), 1);
    for (std::size_t i = 0; i < share && measured < names.size(); i++)
        result += manager.GetMissingSize(names[measured++]);
    isDone = measured == names.size();
    return isDone ? 1 : std::min(float(workedFrame) / float(takeFrame), 1.0f);
}
