#pragma once

#include "engine/http/HttpDownload.hpp"

#include <cstddef>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

/// Fetches files over HTTP on one thread of its own, which starts with the first of them.
class HttpClient {
public:
    /// In bytes, for files of which nobody has told the size.
    static constexpr std::size_t MOST = std::size_t(8) << 20;

    /// More than so many at once wait for each other. The next one starts as soon as one has come.
    explicit HttpClient(std::size_t mostAtOnce = SIZE_MAX);
    HttpClient(const HttpClient&) = delete;
    HttpClient& operator=(const HttpClient&) = delete;
    ~HttpClient();

    /// A plain GET. It fails when the server sends next to nothing for half a minute, and when the file is larger than
    /// it may be: it must not take all memory. Who doesn't want to be sent on finds the next address in the header
    /// "LOCATION".
    std::shared_ptr<const HttpDownload> Get(const std::string& url, std::size_t mostBytes = MOST,
                                            bool followsRedirections = true);

private:
    struct Transfer;

    void Run();
    void TakeNew();
    void DropAbandoned();
    void TakeDone();

    const std::size_t mostAtOnce;
    std::thread worker;
    void* transfers = nullptr; // libcurl's list of what runs
    std::vector<std::unique_ptr<Transfer>> running;

    std::mutex mutex; // guards what follows
    std::deque<std::unique_ptr<Transfer>> added;
    bool isOver = false;
};
