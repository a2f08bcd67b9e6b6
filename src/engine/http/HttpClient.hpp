#pragma once

#include "engine/http/HttpDownload.hpp"
#include "engine/records/Compression.hpp"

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
    /// More than so many at once wait for each other. The next one starts as soon as one has come. A file of more than
    /// so many bytes counts as a failure: it must not take all memory.
    explicit HttpClient(std::size_t mostAtOnce = SIZE_MAX, std::size_t mostBytes = MOST_UNPACKED);
    HttpClient(const HttpClient&) = delete;
    HttpClient& operator=(const HttpClient&) = delete;
    ~HttpClient();

    /// A plain GET. A server that sends nothing for half a minute counts as a failure. Who doesn't want to be sent on
    /// finds the next address in the header "LOCATION".
    std::shared_ptr<const HttpDownload> Get(const std::string& url, bool followsRedirections = true);

private:
    struct Transfer;

    void Run();
    void TakeNew();
    void DropAbandoned();
    void TakeDone();

    const std::size_t mostAtOnce, mostBytes;
    std::thread worker;
    void* transfers = nullptr; // libcurl's list of what runs
    std::vector<std::unique_ptr<Transfer>> running;

    std::mutex mutex; // guards what follows
    std::deque<std::unique_ptr<Transfer>> added;
    bool isOver = false;
};
