#include "standin/data/DataServer.hpp"

#include "engine/core/Log.hpp"

#include <algorithm>
#include <array>
#include <poll.h>
#include <sys/socket.h>
#include <utility>

namespace StandIn {

namespace {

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

}

DataServer::DataServer(std::uint16_t port) : listener(Socket::Listen(port)), worker([this] { Run(); }) {}

DataServer::~DataServer() {
    {
        const std::lock_guard lock(mutex);
        isOver = true;
    }
    ending.notify_all();
    worker.join();
    for (Talk& talk : talks) {
        shutdown(talk.client.Handle(), SHUT_RDWR); // it may be waiting for somebody who doesn't read
        talk.thread.join();
    }
}

std::string DataServer::Address() const {
    return "http://127.0.0.1:" + std::to_string(listener.Port()) + "/";
}

std::int32_t DataServer::Serve(GameFiles game) {
    const std::lock_guard lock(mutex);
    for (const std::string& path : std::exchange(served, {}))
        files.erase(path);
    for (auto& [path, bytes] : game.files) {
        files[path] = std::make_shared<const std::string>(std::move(bytes));
        served.push_back(path);
    }
    return game.version;
}

void DataServer::SetFile(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mutex);
    files[path] = std::make_shared<const std::string>(std::move(bytes));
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
        std::erase_if(talks, [](const Talk& talk) { return talk.isOver.load(); });
        pollfd waiting{listener.Handle(), POLLIN, 0};
        if (poll(&waiting, 1, LONGEST_WAIT) <= 0)
            continue;
        const int client = ::accept4(listener.Handle(), nullptr, nullptr, SOCK_CLOEXEC);
        if (client < 0)
            continue;
        Talk& talk = talks.emplace_back(client);
        talk.thread = std::jthread([this, &talk] {
            Guard("data server", [&] { Answer(talk.client.Handle()); });
            talk.isOver = true;
        });
    }
}

void DataServer::Answer(int client) {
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
    const std::size_t size = reply.time.count() > 0 ? reply.body->size() / PARTS + 1 : reply.body->size();
    for (std::string_view left = *reply.body; !left.empty(); left.remove_prefix(std::min(size, left.size())))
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
                std::make_shared<const std::string>(text),
                {},
                {}};
    }
    Fault fault;
    if (const auto found = faults.find(path); found != faults.end() && found->second.times-- > 0)
        fault = found->second;
    const auto file = files.find(path);
    const int status = fault.status == 200 && file == files.end() ? 404 : fault.status;
    File body = file == files.end() || fault.isEmpty ? std::make_shared<const std::string>() : file->second;
    if (!fault.body.empty())
        body = std::make_shared<const std::string>(fault.body);
    const std::string head = "HTTP/1.1 " + std::to_string(status) +
                             " .\r\nConnection: close\r\nContent-Length: " + std::to_string(body->size()) + "\r\n\r\n";
    if (fault.isCut)
        body = std::make_shared<const std::string>(body->substr(0, body->size() / 2));
    return {head, std::move(body), fault.delay, fault.time};
}

bool DataServer::Wait(std::chrono::milliseconds time) {
    std::unique_lock lock(mutex);
    return !ending.wait_for(lock, time, [this] { return isOver; });
}

}
