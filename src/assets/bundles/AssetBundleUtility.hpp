#pragma once

#include <string>
#include <vector>

/// The rules of bundle names. A bundle that exists in several forms has one name for each: "font/fontdata.ja" is the
/// variant "ja" of "font/fontdata".
class AssetBundleUtility {
public:
    static std::string GetPlatformString() { return "Android"; }
    /// Such a file is not opened, only kept on the device and used by its path.
    static bool IsStreamingAssetBundle(const std::string& assetBundleName);
    static std::string BaseNameOf(const std::string& assetBundleName);

    /// The variant that stands first among those wanted. Without any of them, the name without variant.
    static std::string ApplyVariantName(const std::string& assetBundleName,
                                        const std::vector<std::string>& allAssetBundlesWithVariant,
                                        const std::vector<std::string>& variants);

    /// Where it lies on the data server. Streaming files belong to no platform.
    static std::string GetFileNameFromAssetBundleName(const std::string& assetBundleName,
                                                      const std::string& targetPath = "");
};
