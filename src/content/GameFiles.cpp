#include "content/GameFiles.hpp"

#include "content/Bundles.hpp"
#include "content/WrittenTables.hpp"
#include "engine/format/Languages.hpp"
#include "engine/records/Bytes.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Compression.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/Translation.hpp"

#include <algorithm>
#include <array>
#include <fstream>
#include <set>
#include <stdexcept>
#include <zlib.h>

namespace {

/// Every bit, there and back.
std::string TurnRound(std::string text) {
    for (char& byte : text)
        byte = char(~byte);
    return text;
}

std::string Pack(std::string text) {
    return Deflate(TurnRound(std::move(text)));
}

std::int32_t VersionOf(const std::string& text) {
    return std::int32_t(crc32(0, reinterpret_cast<const Bytef*>(text.data()), uInt(text.size())) >> 2 | 1);
}

Json VersionEntry(std::int32_t version, std::size_t size) {
    JsonObject entry;
    entry.Add("version_", std::int64_t(version));
    entry.Add("size_", std::int64_t(size));
    return entry;
}

constexpr std::array GROUPS{"AbilityGroup", "ArtsGroup",       "BoostGroup",   "CharacterGroup", "CommonGroup",
                            "DemoGroup",    "EventGroup",      "GashaGroup",   "HelpGroup",      "ItemGroup",
                            "MissionGroup", "LoginBonusGroup", "RatingGroup",  "RankEventGroup", "SettingGroup",
                            "ShopGroup",    "StoryGroup",      "TutorialGroup"};

/// The boost boards. Each lies whole in a file of its own, and in the group's without its entries.
JsonArray& BoardsIn(Json& boostGroup) {
    JsonObject& tables = *boostGroup.As<JsonObject>()->Find("data_")->As<JsonObject>();
    return *tables.Find("boost_param_master_")->As<JsonObject>()->Find("data_")->As<JsonArray>();
}

std::string NameOf(const Json& board) {
    const std::int64_t id = *board.As<JsonObject>()->Find("boost_param_master_id_")->As<std::int64_t>();
    return Md5Text("boost_param_master_table_" + std::to_string(id));
}

/// The version of the whole also changes with what else is served.
GameFiles PackTables(const Content& content, std::string all) {
    JsonObject versions;
    GameFiles served;
    for (const std::string group : GROUPS) {
        std::string text = WrittenTables(content, group);
        const std::int32_t version = VersionOf(text);
        all += text;
        if (group == "BoostGroup") {
            Json whole = Json::Parse(text);
            for (Json& board : BoardsIn(whole)) {
                served.files[NameOf(board)] = Pack(board.ToString());
                *board.As<JsonObject>()->Find("table_") = JsonArray();
            }
            text = whole.ToString();
        }
        std::string packed = Pack(std::move(text));
        versions.Add(ToLower(group) + "_", VersionEntry(version, packed.size()));
        served.files[Md5Text(group)] = std::move(packed);
    }
    served.version = VersionOf(all);
    versions.Add("masterversion_", VersionEntry(served.version, 0));
    JsonObject index;
    index.Add("data_", std::move(versions));
    served.files[Md5Text("OriginalMasterVersion")] = Pack(Json(std::move(index)).ToString());
    return served;
}

using Notice = std::map<std::string, Json>;

/// Its texts are written in all languages.
void Translate(Notice& notice, const std::string& language) {
    for (const std::string name : {"simpleTitle", "simpleText", "detailText"}) {
        std::map<std::string, std::string> languages;
        if (Json& written = notice[name]; !written.IsNull())
            JsonReader().Read(written, languages);
        const std::string* const text = FindTranslation(languages, language);
        notice[name] = text ? *text : throw std::runtime_error("no " + name + " in English");
    }
    notice["detailTitle"] = notice["simpleTitle"];
}

/// The news of the content's file "news.json", in one language each.
std::map<std::string, std::string> NewsFiles(const Content& content) {
    std::map<std::string, std::string> files;
    if (!content.Has("news.json"))
        return files;
    for (const std::string& language : Languages::Codes()) {
        auto news = FromFile<std::vector<Notice>>(content, "news.json");
        for (Notice& notice : news)
            Within("news.json: notice " + (notice.contains("id") ? notice["id"].ToString() : "without an id"),
                   [&] { Translate(notice, language); });
        const std::string folder = "news/" + language + "/";
        files[folder + "information_" + language + ".json"] = JsonWriter().Write(news).ToString();
        for (const std::string& picture : content.PathsIn("news/"))
            files[folder + "img" + picture.substr(picture.find('/'))] = content.Read(picture);
    }
    return files;
}

constexpr const char *MASTER = "master", *ASSET = "asset";

/// Each version has one for each kind of files, as clients compute it too.
std::string FolderOf(std::int32_t version, const std::string& kind) {
    return Sha1Text(ToBytes(std::uint32_t(version)) + kind);
}

/// What lies in it.
std::string PathOf(std::int32_t version, const std::string& kind, const std::string& name) {
    return FolderOf(version, kind) + "/" + kind[0] + "/" + name;
}

constexpr std::size_t OLDEST_APP_PLACE = 16, OLDEST_APP_SIZE = 8; // in the index, behind both versions
constexpr std::uint32_t MINOR_VERSION = 1024;                     // the numbers below are the major one

/// Each number in eight digits, the lowest byte first.
std::string IndexOf(std::int32_t version) {
    const std::string bytes = ToBytes(std::uint32_t(version));
    return ToHex(bytes + bytes + ToBytes(GameFiles::OLDEST_MAJOR + MINOR_VERSION * GameFiles::OLDEST_MINOR));
}

/// Major and minor version.
std::pair<std::int32_t, std::int32_t> OldestAppIn(const std::string& index) {
    if (index.size() < OLDEST_APP_PLACE + OLDEST_APP_SIZE)
        return {GameFiles::OLDEST_MAJOR, GameFiles::OLDEST_MINOR};
    const std::uint64_t app = FromBytes(FromHex(index.substr(OLDEST_APP_PLACE, OLDEST_APP_SIZE)).value_or(""));
    return {std::int32_t(app % MINOR_VERSION), std::int32_t(app / MINOR_VERSION)};
}

std::int32_t VersionIn(std::string_view index) {
    constexpr std::size_t SIZE = 4;
    const auto bytes = FromHex(index.substr(0, 2 * SIZE));
    if (!bytes || bytes->size() != SIZE)
        throw std::runtime_error("the index names no version");
    return std::int32_t(FromBytes(*bytes));
}

/// With these the operators close the game for a while, or for good.
constexpr const char *SERVICE_STATUS = "status.php", *MAINTENANCE = "maintenance.json";

bool IsNotice(const std::string& path) {
    return path == SERVICE_STATUS || path == MAINTENANCE;
}

constexpr const char* UNFINISHED = ".new";

/// Whoever asks for it meanwhile gets the old file or the new one.
void Publish(const std::filesystem::path& path, const std::string& bytes) {
    const std::filesystem::path next = path.string() + UNFINISHED;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(next, std::ios::binary);
    file << bytes;
    file.close();
    if (!file)
        throw std::runtime_error("can't write " + next.string());
    std::filesystem::rename(next, path);
}

}

GameFiles GameFiles::Tables(const Content& content) {
    return PackTables(content, "");
}

GameFiles GameFiles::All(const Content& content) {
    const Bundles bundles(content);
    GameFiles tables = PackTables(content, bundles.Digest());
    GameFiles game{tables.version, NewsFiles(content)};
    for (auto& [name, bytes] : tables.files)
        game.files[PathOf(game.version, MASTER, name)] = std::move(bytes);
    for (auto& [name, bytes] : bundles.Files(game.version))
        game.files[PathOf(game.version, ASSET, name)] = std::move(bytes);
    game.files[INDEX] = IndexOf(game.version);
    game.files[SERVICE_STATUS] = R"({"status": 0})";
    game.files[MAINTENANCE] = "{}";
    return game;
}

/// The index comes last: until then, players go on with the version before. The folders of this one become the newest,
/// also when it was there already, so that operators know which ones are old.
void GameFiles::Write(const std::filesystem::path& folder) const {
    for (const auto& [path, bytes] : files)
        if (path != INDEX && !(IsNotice(path) && std::filesystem::exists(folder / path)))
            Publish(folder / path, bytes);
    std::error_code missing;
    for (const char* const kind : {MASTER, ASSET})
        std::filesystem::last_write_time(folder / FolderOf(version, kind),
                                         std::filesystem::file_time_type::clock::now(), missing);
    std::string index = files.at(INDEX);
    if (std::filesystem::exists(folder / INDEX))
        if (const std::string before = Content(folder).Read(INDEX); OldestAppIn(before) > OldestAppIn(index))
            index.replace(OLDEST_APP_PLACE, index.npos, before, OLDEST_APP_PLACE, index.size() - OLDEST_APP_PLACE);
    Publish(folder / INDEX, index);
}

GameFiles GameFiles::Read(const std::filesystem::path& folder) {
    constexpr std::size_t NAME_SIZE = 40, NEWEST = 4; // two folders for each of two versions
    std::multimap<std::filesystem::file_time_type, std::string> versions;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (const std::string name = entry.path().filename(); name.size() == NAME_SIZE)
            versions.emplace(entry.last_write_time(), name);
    std::set<std::string> old;
    for (; versions.size() > NEWEST; versions.erase(versions.begin()))
        old.insert(versions.begin()->second);

    const Content content(folder);
    GameFiles game{VersionIn(content.Read(INDEX)), {}};
    for (const char* const kind : {MASTER, ASSET})
        old.erase(FolderOf(game.version, kind)); // copies may bear any time
    for (const std::string& path : content.PathsIn())
        if (!path.ends_with(UNFINISHED) && !old.contains(path.substr(0, path.find('/'))))
            game.files[path] = content.Read(path);
    return game;
}

std::map<std::string, Json> GameFiles::DesignTables() const {
    const auto read = [this](const std::string& name) {
        const std::string path = PathOf(version, MASTER, name);
        const auto file = files.find(path);
        std::optional<std::string> text = file == files.end() ? std::nullopt : Inflate(file->second);
        return text ? Json::Parse(TurnRound(*std::move(text))) : throw std::runtime_error("no whole file " + path);
    };
    std::map<std::string, Json> groups;
    for (const std::string group : GROUPS)
        groups[group] = read(Md5Text(group));
    for (Json& board : BoardsIn(groups["BoostGroup"]))
        board = read(NameOf(board));
    return groups;
}

std::pair<std::int32_t, std::int32_t> GameFiles::OldestApp() const {
    return OldestAppIn(files.at(INDEX));
}

GameFiles::Times GameFiles::TimesIn(const std::filesystem::path& folder) {
    Times times;
    std::error_code missing;
    std::ranges::transform(std::array{INDEX, SERVICE_STATUS, MAINTENANCE}, times.begin(),
                           [&](const char* name) { return std::filesystem::last_write_time(folder / name, missing); });
    return times;
}
