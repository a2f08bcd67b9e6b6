#pragma once

#include "assets/bundles/AssetBundleManager.hpp"
#include "engine/assets/AssetBundleCrypto.hpp"

#include <optional>

/// A file of the data server on its way: first what is wanted, then what came of it. A worker owns it while it works.
struct AssetBundleManager::Transfer {
    std::string name; // empty for the catalogue
    std::string url, file, version;
    std::filesystem::path path; // where it is kept; empty on a device that keeps nothing
    bool isStreaming = false;
    bool isOpened = true;
    std::optional<AssetBundleCache::Info> info;      // what the server says of it
    std::shared_ptr<const AssetBundleCrypto> crypto; // for one that is enciphered

    std::shared_ptr<const HttpDownload> www;
    float progress = 0;
    std::string error;
    std::optional<Content> content;
    bool isAsDescribed = false; // the kept file; then another download would bring the same

    void Read();
    void Store();

private:
    bool IsRight(const std::string& bytes) const;
    void Write(const std::string& bytes) const;
    void Open(const std::string& bytes);
};
