#include "assets/bundles/AssetBundleCache.hpp"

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

void AssetBundleCache::RemoveInfo(const std::string& assetBundleName) {
    std::erase_if(contents.contents,
                  [name = Sha1Text(assetBundleName)](const Content& content) { return content.name == name; });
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
        std::error_code isHidden;
        return !std::filesystem::is_regular_file(folder / content.name, isHidden);
    });
}

void AssetBundleCache::SaveFile(const std::filesystem::path& path) const {
    SafeFile(path).Replace(Deflate(ToJsonText(contents)), false);
}
