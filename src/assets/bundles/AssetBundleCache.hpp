#pragma once

#include "assets/bundles/AssetBundleCatalog.hpp"

#include <filesystem>
#include <vector>

/// Which versions of the streaming files lie on the device, kept in a small file beside them.
class AssetBundleCache {
public:
    struct Info {
        std::vector<std::uint32_t> hash;
        std::uint32_t crc = 0, size = 0;
        FIELDS(hash, crc, size)
    };

    /// Nothing when none is recorded.
    const Info* GetInfo(const std::string& assetBundleName) const;
    /// In the order in which they were first recorded.
    std::vector<Info> GetInfos() const;
    void SetInfo(const std::string& assetBundleName, const Info& info);
    /// Forgets the files that the catalogue hasn't got in this version, and returns their names in the folder.
    std::vector<std::string> RemoveOld(const AssetBundleCatalog& catalogue);
    void Clear() { contents.contents.clear(); }

    /// What can't be read counts as empty: then the files are downloaded again.
    void LoadFile(const std::filesystem::path& path);
    /// Forgets those that no longer lie in their folder, or were cut off there.
    void RemoveLost(const std::filesystem::path& folder);
    /// Throws when it can't be written.
    void SaveFile(const std::filesystem::path& path) const;

private:
    struct Content {
        std::string name; // the digest of the bundle's name
        Info info;
        FIELDS(name, info)
    };
    struct Contents {
        std::vector<Content> contents;
        FIELDS(contents)
    };

    Contents contents;
};
