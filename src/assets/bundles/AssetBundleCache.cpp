#include "assets/bundles/AssetBundleCache.hpp"

#include "assets/bundles/AssetBundleUtility.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/Compression.hpp"
#include "engine/records/Digest.hpp"

#include <algorithm>

const AssetBundleCache::Info* AssetBundleCache::GetInfo(const std::string& assetBundleName) const {
    const auto found = std::ranges::find(contents.contents, Sha1Text(assetBundleName), &Content::name);
    return found == contents.contents.end() ? nullptr : &found->info;
}

std::vector<AssetBundleCache::Info> AssetBundleCache::GetInfos() const {
    std::vector<Info> infos;
    std::ranges::transform(contents.contents, std::back_inserter(infos), &Content::info);
    return infos;
}

void AssetBundleCache::SetInfo(const std::string& assetBundleName, const Info& info) {
    const std::string name = Sha1Text(assetBundleName);
    const auto found = std::ranges::find(contents.contents, name, &Content::name);
    if (found == contents.contents.end())
        contents.contents.push_back({name, info});
    else
        found->info = info;
}

std::vector<std::string> AssetBundleCache::RemoveOld(const AssetBundleCatalog& catalogue) {
    std::map<std::string, Hash128> current;
    for (const std::string& name : catalogue.GetAllAssetBundles())
        if (AssetBundleUtility::IsStreamingAssetBundle(name))
            current[Sha1Text(name)] = catalogue.GetAssetBundleHash(name);
    std::vector<std::string> removed;
    std::erase_if(contents.contents, [&](const Content& content) {
        const auto known = current.find(content.name);
        const bool isOld = known == current.end() || !std::ranges::equal(known->second.words, content.info.hash);
        if (isOld)
            removed.push_back(content.name);
        return isOld;
    });
    return removed;
}

void AssetBundleCache::LoadFile(const std::filesystem::path& path) {
    Clear();
    Guard("index of streaming files", [&] {
        const auto bytes = SafeFile(path).Read();
        if (const auto text = bytes ? Inflate(*bytes) : std::nullopt)
            contents = FromJsonText<Contents>(*text);
    });
}

void AssetBundleCache::RemoveLost(const std::filesystem::path& folder) {
    std::erase_if(contents.contents, [&folder](const Content& content) {
        std::error_code error;
        return !std::filesystem::is_regular_file(folder / content.name, error) ||
               std::filesystem::file_size(folder / content.name, error) != content.info.size;
    });
}

void AssetBundleCache::SaveFile(const std::filesystem::path& path) const {
    SafeFile(path).Replace(Deflate(ToJsonText(contents)), false);
}
