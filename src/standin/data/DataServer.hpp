#pragma once

#include "content/GameFiles.hpp"
#include "standin/server/Socket.hpp"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace StandIn {

/// The data server: files over HTTP on this device, from its construction to its end.
class DataServer {
public:
    /// What happens to the next requests for a file.
    struct Fault {
        int status = 200;
        bool isCut = false; // the connection ends in the middle of the body
        std::string body;   // in place of the file's, unless the status or the cut says all
        bool isEmpty = false;
        std::chrono::milliseconds delay{0}; // before it answers
        std::chrono::milliseconds time{0};  // that the body takes
        int times = 1;
    };

    /// A page that depends on what stands behind the "?" of its address.
    struct Page {
        std::string body;
        std::string location; // where the client is sent on instead
    };
    using MakePage = std::function<Page(const std::string& address)>;

    /// With port 0 the system chooses one.
    explicit DataServer(std::uint16_t port = 0);
    ~DataServer();
    DataServer(const DataServer&) = delete;
    DataServer& operator=(const DataServer&) = delete;

    std::uint16_t Port() const { return listener.Port(); }
    /// Ends with "/".
    std::string Address() const;

    /// In place of the game that it served before. Returns the version of the whole.
    std::int32_t Serve(GameFiles game);

    void SetFile(const std::string& path, std::string bytes);
    /// It is made on the server's thread.
    void SetPage(const std::string& path, MakePage make);
    void SetFault(const std::string& path, const Fault& fault);

    /// How often a file was asked for; all files when none is named.
    int Requests(const std::string& path = "") const;
    /// All files that were asked for.
    std::vector<std::string> Asked() const;

private:
    using File = std::shared_ptr<const std::string>; // one for all who fetch it at the same time
    struct Reply {
        std::string head;
        File body;
        std::chrono::milliseconds delay, time;
    };

    void Run();
    void Answer(int client);
    void Send(int client, const Reply& reply);
    Reply ReplyTo(const std::string& address);
    /// False once the server ends.
    bool Wait(std::chrono::milliseconds time);

    const Socket listener;
    mutable std::mutex mutex; // guards what follows
    std::condition_variable ending;
    bool isOver = false;
    std::map<std::string, File> files;
    std::vector<std::string> served; // which of them are the game's
    std::map<std::string, MakePage> pages;
    std::map<std::string, Fault> faults;
    std::map<std::string, int> requests;
    struct Talk {
        explicit Talk(int client) : client(client) {}

        const Socket client;
        std::atomic<bool> isOver = false;
        std::jthread thread; // the last: it uses the others
    };
    std::list<Talk> talks; // with the clients of now
    std::thread worker;    // the last: it uses all the others
};

}
