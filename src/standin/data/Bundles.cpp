#include "standin/data/Bundles.hpp"

#include "engine/assets/Archive.hpp"
#include "engine/assets/AssetBundleCrypto.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Records.hpp"

#include <algorithm>
#include <charconv>
#include <set>
#include <stdexcept>

namespace StandIn {

namespace {

constexpr const char* LIST = "bundles.json";
constexpr std::string_view SOUND = "sound/", SHEET = ".acb", BUILT_IN = "sound/Buildin";
const std::string STREAMING = "streamingassetbundles/";

/// What the list says of a bundle.
struct Recipe {
    std::vector<std::string> files, needs;
    std::map<std::string, std::string> variants; // with their folders
    FIELDS(files, needs, variants)
};

using Recipes = std::map<std::string, Recipe>;

Recipes ReadRecipes(const Content& content) {
    return content.Has(LIST) ? FromJsonText<Recipes>(content.Read(LIST)) : Recipes();
}

std::vector<std::string> PathsOf(const Content& content, const std::string& file) {
    return file.ends_with('/') ? content.PathsIn(file) : std::vector{file};
}

bool IsStreamed(const std::string& path) {
    return path.ends_with(SHEET) && !path.starts_with(BUILT_IN);
}

Json Words(const std::string& digest) {
    constexpr std::size_t DIGITS = 8;
    JsonArray words;
    for (std::size_t start = 0; start < digest.size(); start += DIGITS) {
        std::uint32_t word = 0;
        std::from_chars(&digest[start], &digest[start] + DIGITS, word, 16);
        words.push_back(std::int64_t(word));
    }
    return words;
}

/// An enciphered bundle lies in another one as its only file.
std::string Pack(const std::string& name, const std::map<std::string, std::string>& files, const Content& content) {
    const std::string bytes = PackArchive(files);
    return AssetBundleCrypto::IsCrypto(name) ? PackArchive({{"bundle", AssetBundleCrypto(content).Encrypt(bytes)}})
                                             : bytes;
}

/// What others need stands under its name without variant.
std::string BaseOf(const std::string& name) {
    return name.substr(0, name.find('.'));
}

}

Bundles::Bundles(const Content& content) {
    for (const auto& [name, recipe] : ReadRecipes(content)) {
        std::map<std::string, std::string> files;
        for (const std::string& file : recipe.files)
            for (const std::string& path : PathsOf(content, file))
                files[path] = content.Read(path);
        if (recipe.variants.empty())
            bundles[name] = {Pack(name, files, content), recipe.needs};
        for (const auto& [variant, folder] : recipe.variants) {
            auto whole = files;
            for (const std::string& path : content.PathsIn(folder))
                whole[path.substr(folder.size())] = content.Read(path);
            const std::string full = name + '.' + variant;
            bundles[full] = {Pack(full, whole, content), recipe.needs};
        }
    }
    for (const auto& [name, bundle] : bundles)
        if (std::ranges::count(AllNeeds(name), BaseOf(name)) > 0)
            throw std::runtime_error("bundle " + name + " needs itself");
    AddStreamingFiles(content);
}

void Bundles::AddStreamingFiles(const Content& content) {
    for (const std::string& path : content.PathsIn(SOUND))
        if (IsStreamed(path)) {
            const std::string name = STREAMING + path.substr(SOUND.size(), path.size() - SOUND.size() - SHEET.size());
            bundles[name] = {content.Read(path), {}};
            bundles[name + "_awb"] = {}; // the sheets bring their waves along
        }
}

std::string Bundles::Digest() const {
    std::string all;
    for (const auto& [name, bundle] : bundles)
        all += name + Md5Text(bundle.bytes);
    return Md5Text(all);
}

std::map<std::string, std::string> Bundles::Files(std::int32_t version) const {
    std::map<std::string, std::string> files;
    for (const auto& [name, bundle] : bundles)
        files[Sha1Text(name.starts_with(STREAMING) ? name : "android/" + name)] = bundle.bytes;
    files[Sha1Text("android")] = PackArchive({{"data/AssetBundleCatalog.json", Catalogue(version)}});
    return files;
}

std::vector<std::string> Bundles::DownloadedFiles(const Content& content) {
    std::vector<std::string> all = content.PathsIn(SOUND);
    std::erase_if(all, [](const std::string& path) { return !IsStreamed(path); });
    for (const auto& [name, recipe] : ReadRecipes(content)) {
        std::vector<std::string> files = recipe.files;
        for (const auto& [variant, folder] : recipe.variants)
            files.push_back(folder);
        for (const std::string& file : files)
            std::ranges::copy(PathsOf(content, file), std::back_inserter(all));
    }
    return all;
}

/// With what those need in turn.
std::vector<std::string> Bundles::AllNeeds(const std::string& name) const {
    std::vector<std::string> all = bundles.at(name).needs;
    for (std::size_t i = 0; i < all.size(); i++) // it grows
        for (const auto& [other, bundle] : bundles)
            if (BaseOf(other) == all[i])
                for (const std::string& need : bundle.needs)
                    if (std::ranges::count(all, need) == 0)
                        all.push_back(need);
    return all;
}

std::string Bundles::Catalogue(std::int32_t version) const {
    std::map<std::string, std::int64_t> places; // of a bundle with variants that of its first
    for (std::int64_t place = 0; const auto& [name, bundle] : bundles)
        places.try_emplace(BaseOf(name), place++);
    const auto placesOf = [&places](const std::vector<std::string>& names) {
        JsonArray found;
        for (const std::string& name : names)
            found.push_back(places.at(name));
        return found;
    };
    JsonArray names, infos, withVariant;
    for (const auto& [name, bundle] : bundles) {
        if (name.find('.') != name.npos)
            withVariant.push_back(std::int64_t(names.size()));
        names.push_back(name);
        JsonObject info;
        info.Add("allDependencies", placesOf(AllNeeds(name)));
        info.Add("directDependencies", placesOf(bundle.needs));
        info.Add("hash", Words(Md5Text(bundle.bytes)));
        info.Add("crc", std::int64_t(Crc32(bundle.bytes)));
        info.Add("size", std::int64_t(bundle.bytes.size()));
        infos.push_back(std::move(info));
    }
    JsonObject catalogue;
    catalogue.Add("class", std::string("AssetBundleCatalog"));
    catalogue.Add("m_ContentsVersion", std::int64_t(version));
    catalogue.Add("m_AssetBundleNames", std::move(names));
    catalogue.Add("m_AssetBundleInfos", std::move(infos));
    catalogue.Add("m_AllAssetBundlesWithVariantIndices", std::move(withVariant));
    return Json(std::move(catalogue)).ToString();
}

}
