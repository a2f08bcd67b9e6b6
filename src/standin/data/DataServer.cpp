#include "standin/data/DataServer.hpp"

#include "engine/records/Json.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Tables.hpp"

#include <algorithm>
#include <array>
#include <cctype>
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
    std::string packed(compressBound(text.size()), '\0');
    uLongf size = packed.size();
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
                 text.size()) != Z_OK)
        throw std::runtime_error("can't compress");
    packed.resize(size);
    return packed;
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

void SendAll(int client, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t sent = send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0)
            return; // the client has gone
        bytes.remove_prefix(std::size_t(sent));
    }
}

}

DataServer::DataServer(std::uint16_t port) : listener(Socket::Listen(port)), worker([this] { Run(); }) {}

DataServer::~DataServer() {
    isOver = true;
    worker.join();
}

std::string DataServer::Address() const {
    return "http://127.0.0.1:" + std::to_string(listener.Port()) + "/";
}

std::int32_t DataServer::ServeMasterFiles(const Content& content) {
    constexpr std::array GROUPS{"AbilityGroup", "ArtsGroup",       "BoostGroup",   "CharacterGroup", "CommonGroup",
                                "DemoGroup",    "EventGroup",      "GashaGroup",   "HelpGroup",      "ItemGroup",
                                "MissionGroup", "LoginBonusGroup", "RatingGroup",  "RankEventGroup", "SettingGroup",
                                "ShopGroup",    "StoryGroup",      "TutorialGroup"};
    JsonObject versions;
    std::string all;
    for (const std::string group : GROUPS) {
        std::string text = PackTables(content.Read("master/" + group + ".json"));
        const std::int32_t version = VersionOf(text);
        all += text;
        if (group == "BoostGroup") {
            Json whole = Json::Parse(text);
            for (const Json& board : TakeBoards(whole)) {
                const std::int64_t id = *board.As<JsonObject>()->Find("boost_param_master_id_")->As<std::int64_t>();
                SetFile(Md5Text("boost_param_master_table_" + std::to_string(id)), Pack(board.ToString()));
            }
            text = whole.ToString();
        }
        std::string packed = Pack(std::move(text));
        std::string tag = group + "_";
        std::ranges::transform(tag, tag.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
        versions.Add(tag, VersionEntry(version, packed.size()));
        SetFile(Md5Text(group), std::move(packed));
    }
    versions.Add("masterversion_", VersionEntry(VersionOf(all), 0));
    JsonObject index;
    index.Add("data_", std::move(versions));
    SetFile(Md5Text("OriginalMasterVersion"), Pack(Json(std::move(index)).ToString()));
    return VersionOf(all);
}

void DataServer::SetFile(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mutex);
    files[path] = std::move(bytes);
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

void DataServer::Run() {
    constexpr int LONGEST_WAIT = 20; // milliseconds
    while (!isOver) {
        pollfd waiting{listener.Handle(), POLLIN, 0};
        if (poll(&waiting, 1, LONGEST_WAIT) <= 0)
            continue;
        const int client = ::accept4(listener.Handle(), nullptr, nullptr, SOCK_CLOEXEC);
        if (client >= 0)
            Answer(Socket(client).Handle());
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
    SendAll(client, Response(request.substr(start, request.find_first_of("? ", start) - start)));
    shutdown(client, SHUT_WR);
}

std::string DataServer::Response(const std::string& path) {
    const std::lock_guard lock(mutex);
    requests[path]++;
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
    return head + (fault.isCut ? body.substr(0, body.size() / 2) : body);
}

}
