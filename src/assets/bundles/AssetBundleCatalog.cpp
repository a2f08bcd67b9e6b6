#include "assets/bundles/AssetBundleCatalog.hpp"

#include "assets/bundles/AssetBundleUtility.hpp"

#include <algorithm>

namespace {

Hash128 HashOf(const AssetBundleInfo& info) {
    Hash128 hash;
    if (info.hash.size() >= hash.words.size())
        std::copy_n(info.hash.begin(), hash.words.size(), hash.words.begin());
    return hash;
}

}

std::uint32_t AssetBundleCatalog::ContentsHash() const {
    std::uint32_t all = 0;
    for (const AssetBundleInfo& info : m_AssetBundleInfos)
        for (const std::uint32_t word : HashOf(info).words)
            all ^= word;
    return all;
}

std::vector<std::string> AssetBundleCatalog::GetAllAssetBundlesUnique() const {
    std::vector<std::string> unique;
    for (const std::string& name : m_AssetBundleNames)
        if (const std::string base = AssetBundleUtility::BaseNameOf(name); unique.empty() || unique.back() != base)
            unique.push_back(base);
    return unique;
}

std::vector<std::string> AssetBundleCatalog::GetAllAssetBundlesWithVariant() const {
    return NamesAt(m_AllAssetBundlesWithVariantIndices);
}

std::vector<std::string> AssetBundleCatalog::GetAllAssetBundlesWithVariant(const std::string& assetBundleName) const {
    const std::string start = AssetBundleUtility::BaseNameOf(assetBundleName) + '.';
    std::vector<std::string> variants;
    for (auto name = std::ranges::lower_bound(m_AssetBundleNames, start);
         name != m_AssetBundleNames.end() && name->starts_with(start); ++name)
        variants.push_back(*name);
    return variants;
}

std::vector<std::string> AssetBundleCatalog::GetAllDependencies(const std::string& assetBundleName) const {
    return NamesAt(InfoOf(assetBundleName).allDependencies);
}

std::vector<std::string> AssetBundleCatalog::GetDirectDependencies(const std::string& assetBundleName) const {
    return NamesAt(InfoOf(assetBundleName).directDependencies);
}

Hash128 AssetBundleCatalog::GetAssetBundleHash(const std::string& assetBundleName) const {
    return HashOf(InfoOf(assetBundleName));
}

std::uint32_t AssetBundleCatalog::GetAssetBundleCrc(const std::string& assetBundleName) const {
    return InfoOf(assetBundleName).crc;
}

std::uint32_t AssetBundleCatalog::GetAssetBundleFileSize(const std::string& assetBundleName) const {
    return InfoOf(assetBundleName).size;
}

const AssetBundleInfo& AssetBundleCatalog::InfoOf(const std::string& assetBundleName) const {
    static const AssetBundleInfo UNKNOWN;
    const auto name = std::ranges::lower_bound(m_AssetBundleNames, assetBundleName);
    const auto place = static_cast<std::size_t>(name - m_AssetBundleNames.begin());
    const bool isKnown = name != m_AssetBundleNames.end() && *name == assetBundleName;
    return isKnown && place < m_AssetBundleInfos.size() ? m_AssetBundleInfos[place] : UNKNOWN;
}

std::vector<std::string> AssetBundleCatalog::NamesAt(const std::vector<std::int32_t>& places) const {
    std::vector<std::string> names;
    for (const std::int32_t place : places) {
        const bool isKnown = place >= 0 && std::size_t(place) < m_AssetBundleNames.size();
        names.push_back(isKnown ? m_AssetBundleNames[std::size_t(place)] : "");
    }
    return names;
}
