#include "assets/bundles/AssetBundleUtility.hpp"

#include "engine/records/Digest.hpp"
#include "engine/text/Ascii.hpp"

#include <algorithm>

bool AssetBundleUtility::IsStreamingAssetBundle(const std::string& assetBundleName) {
    return ToLower(assetBundleName).starts_with("streamingassetbundles");
}

std::string AssetBundleUtility::BaseNameOf(const std::string& assetBundleName) {
    return assetBundleName.substr(0, assetBundleName.find('.'));
}

std::string AssetBundleUtility::ApplyVariantName(const std::string& assetBundleName,
                                                 const std::vector<std::string>& allAssetBundlesWithVariant,
                                                 const std::vector<std::string>& variants) {
    const std::string base = BaseNameOf(assetBundleName);
    for (const std::string& variant : variants)
        if (std::ranges::count(allAssetBundlesWithVariant, base + '.' + variant) > 0)
            return base + '.' + variant;
    return base;
}

std::string AssetBundleUtility::GetFileNameFromAssetBundleName(const std::string& assetBundleName,
                                                               const std::string& targetPath) {
    return Sha1Text(targetPath.empty() ? assetBundleName : ToLower(targetPath) + '/' + assetBundleName);
}
