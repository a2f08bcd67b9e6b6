#include "content/Bundles.hpp"

#include "content/WrittenTables.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/assets/AssetBundleCrypto.hpp"
#include "engine/format/Format.hpp"
#include "engine/format/Languages.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/Translation.hpp"

#include <algorithm>
#include <array>
#include <charconv>
#include <stdexcept>

namespace {

constexpr const char* LIST = "bundles.json";
constexpr std::string_view SOUND = "sound/", SHEET = ".acb", BUILT_IN = "sound/Buildin";
const std::string STREAMING = "streamingassetbundles/";

/// What the list says of a bundle.
struct Recipe {
    std::vector<std::string> files, needs;
    std::map<std::string, std::string> variants; // with their folders
    std::string localized;                       // a folder that each language has: a variant for each of them
    std::string each;                            // a folder for whose files there is one
    bool isInApp = false;                        // which has its files from the start, too
    FIELDS(files, needs, variants, localized, each, isInApp)
};

/// The recipe's texts with a name in them.
std::vector<std::string> Filled(const std::vector<std::string>& texts, const std::string& name) {
    std::vector<std::string> filled;
    for (const std::string& text : texts)
        filled.push_back(Format(text, {name}));
    return filled;
}

using Recipes = std::map<std::string, Recipe>;

Recipes ReadRecipes(const Content& content) {
    Recipes recipes = content.Has(LIST) ? FromFile<Recipes>(content, LIST) : Recipes();
    static const std::string WORDS = "localized/en/", SPRITES = "/sprites/", ENDING = ".json";
    for (const std::string& path : content.PathsIn(WORDS + "banners/")) // such as event_60/sprites/ui/event_60.json
        if (const std::size_t folder = path.find(SPRITES); folder != path.npos) {
            const std::size_t name = folder + SPRITES.size();
            recipes[path.substr(name, path.size() - ENDING.size() - name)].localized =
                path.substr(WORDS.size(), folder - WORDS.size());
        }
    for (auto& [name, recipe] : recipes)
        for (const std::string& language : Languages::Codes())
            if (!recipe.localized.empty()) {
                const std::string folder = "localized/" + language + '/' + recipe.localized + '/';
                const bool isDrawn = !content.PathsIn(folder).empty(); // else the words are English
                recipe.variants[language] = isDrawn ? folder : "localized/en/" + recipe.localized + '/';
            }
    return recipes;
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

/// What others need stands under its name without variant.
std::string BaseOf(const std::string& name) {
    return name.substr(0, name.find('.'));
}

std::map<std::string, std::string> TextsIn(const Content& content, const std::string& language) {
    std::map<std::string, std::string> texts;
    for (const std::string& beginning : TextBeginnings(content))
        if (beginning != TOLD_TEXTS)
            for (const auto& [id, languages] : WrittenTexts(content, beginning))
                if (const std::string* const text = FindTranslation(languages, language))
                    texts.insert({id, *text});
    return texts;
}

}

Bundles::Bundles(const Content& content) : content(content) {
    for (const auto& [name, recipe] : ReadRecipes(content)) {
        for (const std::string& one : recipe.each.empty() ? std::vector<std::string>() : content.NamesIn(recipe.each))
            bundles[Format(name, {one})] = {Filled(recipe.files, one), "", Filled(recipe.needs, one), "",
                                            recipe.isInApp};
        if (recipe.variants.empty() && recipe.each.empty())
            bundles[name] = {recipe.files, "", recipe.needs, "", recipe.isInApp};
        for (const auto& [variant, folder] : recipe.variants)
            bundles[name + '.' + variant] = {recipe.files, folder, recipe.needs, "", recipe.isInApp};
    }
    for (const auto& [name, bundle] : bundles)
        if (std::ranges::count(AllNeeds(name), BaseOf(name)) > 0)
            throw std::runtime_error("bundle " + name + " needs itself");
    for (const std::string& language : Languages::Codes())
        if (!content.PathsIn("texts/").empty())
            bundles["languagedata/asset/masterlanguagedata." + language].language = language;
    for (const std::string& path : content.PathsIn(SOUND))
        if (IsStreamed(path)) {
            const std::string name = STREAMING + path.substr(SOUND.size(), path.size() - SOUND.size() - SHEET.size());
            bundles[name].files = {path};
            bundles[name + "_awb"] = {}; // the sheets bring their waves along
        }
}

std::vector<std::string> Bundles::PathsOf(const std::string& file) const {
    return file.ends_with('/') ? content.PathsIn(file) : std::vector{file};
}

std::map<std::string, std::string> Bundles::FilesIn(const std::string& name) const {
    const Bundle& bundle = bundles.at(name);
    std::map<std::string, std::string> files;
    for (const std::string& file : bundle.files)
        for (const std::string& path : PathsOf(file))
            files[path] = content.Read(path);
    if (!bundle.variantFolder.empty())
        for (const std::string& path : content.PathsIn(bundle.variantFolder))
            files[path.substr(bundle.variantFolder.size())] = content.Read(path);
    if (!bundle.language.empty()) {
        JsonObject data;
        data.Add("class", std::string("LanguageData"));
        data.Add("texts", JsonWriter().Write(TextsIn(content, bundle.language)));
        files["data/masterlanguagedata.json"] = Json(std::move(data)).ToString();
    }
    return files;
}

std::string Bundles::Pack(const std::string& name) const {
    const auto files = FilesIn(name);
    if (name.starts_with(STREAMING))
        return files.empty() ? "" : files.begin()->second;
    const std::string bytes = PackArchive(files);
    return AssetBundleCrypto::IsCrypto(name) ? PackArchive({{"bundle", AssetBundleCrypto(content).Encrypt(bytes)}})
                                             : bytes;
}

std::string Bundles::Digest() const {
    std::string all;
    for (const auto& [name, bundle] : bundles)
        for (const auto& [path, text] : FilesIn(name))
            all += name + path + Md5Text(text);
    return Md5Text(all);
}

std::map<std::string, std::string> Bundles::Files(std::int32_t version) const {
    std::map<std::string, std::string> packed, files;
    for (const auto& [name, bundle] : bundles) {
        packed[name] = Pack(name);
        files[Sha1Text(name.starts_with(STREAMING) ? name : "android/" + name)] = packed[name];
    }
    files[Sha1Text("android")] = PackArchive({{"data/AssetBundleCatalog.json", Catalogue(version, packed)}});
    return files;
}

Content Bundles::AppContent() const {
    // What the first screens show, before anything is downloaded
    static constexpr std::array FIRST{"texts/TIT.json", "texts/GEN.json", "sprites/logo.json", "pictures/logo.png"};
    std::vector<std::string> downloaded = PathsOf("texts/");
    std::ranges::copy(PathsOf("news/"), std::back_inserter(downloaded));
    for (const auto& [name, bundle] : bundles) {
        for (const std::string& file : bundle.isInApp ? std::vector<std::string>() : bundle.files)
            std::ranges::copy(PathsOf(file), std::back_inserter(downloaded));
        if (!bundle.variantFolder.empty())
            std::ranges::copy(PathsOf(bundle.variantFolder), std::back_inserter(downloaded));
    }
    std::erase_if(downloaded, [](const std::string& path) { return std::ranges::count(FIRST, path) > 0; });
    Content app = content;
    app.Hide(downloaded);
    return app;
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

std::string Bundles::Catalogue(std::int32_t version, const std::map<std::string, std::string>& packed) const {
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
        const auto found = packed.find(name);
        const std::string bytes = found == packed.end() ? "" : found->second;
        JsonObject info;
        info.Add("allDependencies", placesOf(AllNeeds(name)));
        info.Add("directDependencies", placesOf(bundle.needs));
        info.Add("hash", Words(Md5Text(bytes)));
        info.Add("crc", std::int64_t(Crc32(bytes)));
        info.Add("size", std::int64_t(bytes.size()));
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
