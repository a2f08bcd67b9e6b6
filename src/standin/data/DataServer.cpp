#include "standin/data/DataServer.hpp"

#include "content/WrittenTables.hpp"
#include "engine/records/Compression.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Json.hpp"
#include "engine/text/Ascii.hpp"
#include "standin/data/Bundles.hpp"

#include <algorithm>
#include <array>
#include <fstream>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <zlib.h>

namespace StandIn {

namespace {

/// With every bit turned round, then compressed.
std::string Pack(std::string text) {
    for (char& byte : text)
        byte = char(~byte);
    return Deflate(text);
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

/// The entries of the boost boards lie in a file for each board. Takes them out of the group.
JsonArray TakeBoards(Json& group) {
    JsonObject& tables = *group.As<JsonObject>()->Find("data_")->As<JsonObject>();
    JsonArray& rows = *tables.Find("boost_param_master_")->As<JsonObject>()->Find("data_")->As<JsonArray>();
    JsonArray boards = rows;
    for (Json& row : rows)
        *row.As<JsonObject>()->Find("table_") = JsonArray();
    return boards;
}

/// False when the client has gone.
bool SendAll(int client, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t sent = send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0)
            return false;
        bytes.remove_prefix(std::size_t(sent));
    }
    return true;
}

struct MasterFiles {
    std::int32_t version;
    std::map<std::string, std::string> files;
};

/// The version of the whole also changes with what else is served.
MasterFiles PackMasterFiles(const Content& content, std::string all) {
    constexpr std::array GROUPS{"AbilityGroup", "ArtsGroup",       "BoostGroup",   "CharacterGroup", "CommonGroup",
                                "DemoGroup",    "EventGroup",      "GashaGroup",   "HelpGroup",      "ItemGroup",
                                "MissionGroup", "LoginBonusGroup", "RatingGroup",  "RankEventGroup", "SettingGroup",
                                "ShopGroup",    "StoryGroup",      "TutorialGroup"};
    JsonObject versions;
    MasterFiles served;
    for (const std::string group : GROUPS) {
        std::string text = WrittenTables(content, group);
        const std::int32_t version = VersionOf(text);
        all += text;
        if (group == "BoostGroup") {
            Json whole = Json::Parse(text);
            for (const Json& board : TakeBoards(whole)) {
                const std::int64_t id = *board.As<JsonObject>()->Find("boost_param_master_id_")->As<std::int64_t>();
                served.files[Md5Text("boost_param_master_table_" + std::to_string(id))] = Pack(board.ToString());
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

/// The news of the content's file "news.json", in one language each.
std::map<std::string, std::string> NewsFiles(const Content& content) {
    std::map<std::string, std::string> files;
    if (!content.Has("news.json"))
        return files;
    for (const std::string language : {"ja", "en", "fr", "zh", "pt", "es"}) {
        Json news = Json::Parse(content.Read("news.json"));
        for (Json& notice : *news.As<JsonArray>()) {
            JsonObject& fields = *notice.As<JsonObject>();
            for (const char* const name : {"simpleTitle", "simpleText", "detailText"}) {
                Json& texts = *fields.Find(name);
                texts = Json(*texts.As<JsonObject>()->Find(language));
            }
            fields.Add("detailTitle", *fields.Find("simpleTitle"));
        }
        const std::string folder = "news/" + language + "/";
        files[folder + "information_" + language + ".json"] = news.ToString();
        for (const std::string& picture : content.PathsIn("news/"))
            files[folder + "img" + picture.substr(picture.find('/'))] = content.Read(picture);
    }
    return files;
}

/// Where files of a version lie, as clients compute it too.
std::string FolderOf(std::int32_t version, const std::string& kind) {
    std::string hashed;
    for (int shift = 0; shift < 32; shift += 8)
        hashed += char(std::uint32_t(version) >> shift);
    return Sha1Text(hashed + kind) + "/" + kind[0] + "/";
}

/// Each number in eight digits, the lowest byte first.
std::string IndexOf(std::int32_t version) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    constexpr std::int32_t OLDEST_APP = 0;
    std::string index;
    for (const std::int32_t number : {version, version, OLDEST_APP})
        for (int shift = 0; shift < 32; shift += 8)
            for (const int half : {4, 0})
                index += DIGITS[std::uint32_t(number) >> (shift + half) & 15];
    return index;
}

}

DataServer::DataServer(std::uint16_t port) : listener(Socket::Listen(port)), worker([this] { Run(); }) {}

DataServer::~DataServer() {
    {
        const std::lock_guard lock(mutex);
        isOver = true;
    }
    ending.notify_all();
    worker.join();
    for (Talk& talk : talks)
        talk.thread.join();
}

std::string DataServer::Address() const {
    return "http://127.0.0.1:" + std::to_string(listener.Port()) + "/";
}

std::int32_t DataServer::ServeMasterFiles(const Content& content) {
    const MasterFiles master = PackMasterFiles(content, "");
    for (const auto& [name, bytes] : master.files)
        SetFile(name, bytes);
    return master.version;
}

std::int32_t DataServer::ServeAll(const Content& content) {
    const Bundles bundles(content);
    const MasterFiles master = PackMasterFiles(content, bundles.Digest());
    for (const auto& [name, bytes] : master.files)
        SetFile(FolderOf(master.version, "master") + name, bytes);
    for (const auto& [name, bytes] : bundles.Files(master.version))
        SetFile(FolderOf(master.version, "asset") + name, bytes);
    for (const auto& [name, bytes] : NewsFiles(content))
        SetFile(name, bytes);
    SetFile("index", IndexOf(master.version));
    SetFile("status.php", R"({"status": 0})");
    SetFile("maintenance.json", "{}");
    return master.version;
}

void DataServer::WriteAll(const Content& content, const std::filesystem::path& folder) {
    ServeAll(content);
    const std::lock_guard lock(mutex);
    for (const auto& [path, bytes] : files) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path, std::ios::binary) << bytes;
    }
}

void DataServer::SetFile(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mutex);
    files[path] = std::move(bytes);
}

void DataServer::SetPage(const std::string& path, MakePage make) {
    const std::lock_guard lock(mutex);
    pages[path] = std::move(make);
}

void DataServer::SetFault(const std::string& path, const Fault& fault) {
    const std::lock_guard lock(mutex);
    faults[path] = fault;
}

int DataServer::Requests(const std::string& path) const {
    const std::lock_guard lock(mutex);
    int count = 0;
    for (const auto& [asked, times] : requests)
        count += path.empty() || path == asked ? times : 0;
    return count;
}

std::vector<std::string> DataServer::Asked() const {
    const std::lock_guard lock(mutex);
    std::vector<std::string> paths;
    for (const auto& [path, times] : requests)
        paths.push_back(path);
    return paths;
}

void DataServer::Run() {
    constexpr int LONGEST_WAIT = 20; // milliseconds
    while (Wait({})) {
        pollfd waiting{listener.Handle(), POLLIN, 0};
        if (poll(&waiting, 1, LONGEST_WAIT) <= 0)
            continue;
        const int client = ::accept4(listener.Handle(), nullptr, nullptr, SOCK_CLOEXEC);
        if (client < 0)
            continue;
        Talk& talk = talks.emplace_back();
        talk.thread = std::thread([this, client, &talk] {
            Answer(Socket(client).Handle());
            talk.isOver = true;
        });
        std::erase_if(talks, [](Talk& other) {
            if (other.isOver)
                other.thread.join();
            return other.isOver && !other.thread.joinable();
        });
    }
}

void DataServer::Answer(int client) {
    const timeval patience{1, 0};
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    std::string request;
    std::array<char, 4096> bytes{};
    while (request.find("\r\n\r\n") == request.npos) {
        const ssize_t received = recv(client, bytes.data(), bytes.size(), 0);
        if (received <= 0)
            return;
        request.append(bytes.data(), std::size_t(received));
    }
    const std::size_t start = request.find('/') + 1;
    Send(client, ReplyTo(request.substr(start, request.find(' ', start) - start)));
    shutdown(client, SHUT_WR);
}

void DataServer::Send(int client, const Reply& reply) {
    constexpr std::size_t PARTS = 10; // of a body that dawdles
    if (!Wait(reply.delay) || !SendAll(client, reply.head))
        return;
    const std::size_t size = reply.time.count() > 0 ? reply.body.size() / PARTS + 1 : reply.body.size();
    for (std::string_view left = reply.body; !left.empty(); left.remove_prefix(std::min(size, left.size())))
        if (!Wait(reply.time / PARTS) || !SendAll(client, left.substr(0, size)))
            return;
}

DataServer::Reply DataServer::ReplyTo(const std::string& address) {
    const std::string path = address.substr(0, address.find('?'));
    const std::lock_guard lock(mutex);
    requests[path]++;
    if (const auto page = pages.find(path); page != pages.end()) {
        const auto [text, location] = page->second(address);
        const std::string status = location.empty() ? "200 ." : "302 .\r\nLocation: " + location;
        return {"HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(text.size()) +
                    "\r\n\r\n",
                text,
                {},
                {}};
    }
    Fault fault;
    if (const auto found = faults.find(path); found != faults.end() && found->second.times-- > 0)
        fault = found->second;
    const auto file = files.find(path);
    const int status = fault.status == 200 && file == files.end() ? 404 : fault.status;
    std::string body = file == files.end() || fault.isEmpty ? "" : file->second;
    if (!fault.body.empty())
        body = fault.body;
    const std::string head = "HTTP/1.1 " + std::to_string(status) +
                             " .\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
    if (fault.isCut)
        body.resize(body.size() / 2);
    return {head, std::move(body), fault.delay, fault.time};
}

bool DataServer::Wait(std::chrono::milliseconds time) {
    std::unique_lock lock(mutex);
    return !ending.wait_for(lock, time, [this] { return isOver; });
}

}
