#include "support/client/WrittenBundles.hpp"

#include "assets/bundles/AssetBundleTransfer.hpp"
#include "support/engine/ContentFolder.hpp"

namespace {

constexpr const char* ADDRESS = "written/";

}

void WrittenBundles::Use(const Content& content) {
    bundles = std::make_unique<const Bundles>(content);
    SetBaseURL(ADDRESS);
    LoadRootManifest({});
}

bool WrittenBundles::IsInUse() const {
    return BaseURL() == ADDRESS;
}

bool WrittenBundles::IsCached(const std::string& name) const {
    return IsInUse() || NvAssetBundleManager::IsCached(name);
}

Routine WrittenBundles::TryProc(std::shared_ptr<Transfer> transfer) {
    return IsInUse() ? ReadProc(std::move(transfer)) : NvAssetBundleManager::TryProc(std::move(transfer));
}

Routine WrittenBundles::ReadProc(std::shared_ptr<Transfer> transfer) {
    const std::string& name = transfer->name;
    if (transfer->isStreaming) {
        const std::filesystem::path sheet = name.substr(name.find('/') + 1) + ".acb";
        transfer->path = std::filesystem::path(CONTENT_FOLDER) / "sound" / sheet;
        if (!std::filesystem::exists(transfer->path)) // a wave bank: the sheets bring their waves along
            transfer->path = "/dev/null";
        co_return;
    }
    transfer->content.emplace();
    if (name.empty())
        transfer->content->Add("data/AssetBundleCatalog.json", bundles->Catalogue(0, {}));
    else
        for (const auto& [path, text] : bundles->FilesIn(name))
            transfer->content->Add(path, text);
}
