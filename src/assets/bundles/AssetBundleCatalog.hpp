#pragma once

#include "engine/assets/DataAsset.hpp"

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// What the catalogue says of one bundle. The others are given by their places in its list of names.
struct AssetBundleInfo {
    std::vector<std::int32_t> allDependencies, directDependencies;
    std::vector<std::uint32_t> hash;
    std::uint32_t crc = 0, size = 0;
    FIELDS(allDependencies, directDependencies, hash, crc, size)
};

/// The digest of a bundle's contents. All zeros stand for none.
struct Hash128 {
    std::array<std::uint32_t, 4> words{};

    bool IsValid() const { return *this != Hash128(); }
    friend bool operator==(const Hash128&, const Hash128&) = default;
};

/// All bundles that the data server offers. What it doesn't know has no dependencies, no hash and the size 0.
class AssetBundleCatalog : public DataAsset {
public:
    FIELDS(m_ContentsVersion, m_AssetBundleNames, m_AssetBundleInfos, m_AllAssetBundlesWithVariantIndices)

    std::int32_t ContentsVersion() const { return m_ContentsVersion; }
    /// Changes with any bundle's contents.
    std::uint32_t ContentsHash() const;
    /// In ascending order, so that the variants of a bundle stand side by side.
    const std::vector<std::string>& GetAllAssetBundles() const { return m_AssetBundleNames; }
    /// Each bundle once, by its name without variant.
    std::vector<std::string> GetAllAssetBundlesUnique() const;
    std::vector<std::string> GetAllAssetBundlesWithVariant() const;
    /// The variants of one bundle, which may itself be named with a variant.
    std::vector<std::string> GetAllAssetBundlesWithVariant(const std::string& assetBundleName) const;
    std::vector<std::string> GetAllDependencies(const std::string& assetBundleName) const;
    std::vector<std::string> GetDirectDependencies(const std::string& assetBundleName) const;
    Hash128 GetAssetBundleHash(const std::string& assetBundleName) const;
    std::uint32_t GetAssetBundleCrc(const std::string& assetBundleName) const;
    std::uint32_t GetAssetBundleFileSize(const std::string& assetBundleName) const;

private:
    const AssetBundleInfo& InfoOf(const std::string& assetBundleName) const;
    std::vector<std::string> NamesAt(const std::vector<std::int32_t>& places) const;

    std::int32_t m_ContentsVersion = 0;
    std::vector<std::string> m_AssetBundleNames;
    std::vector<AssetBundleInfo> m_AssetBundleInfos; // one for each name
    std::vector<std::int32_t> m_AllAssetBundlesWithVariantIndices;
};
