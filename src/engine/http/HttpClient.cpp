#include "engine/http/HttpClient.hpp"

#include "engine/core/Log.hpp"
#include "engine/text/Ascii.hpp"

#include <curl/curl.h>

#include <algorithm>
#include <climits>

namespace {

constexpr long SILENT_SECONDS = 30;
constexpr long SLOWEST = 200;     // bytes a second. No file would come to its end before the player has gone
constexpr long REDIRECTIONS = 10; // in a row
constexpr int LONGEST_WAIT = 100; // milliseconds; then abandoned downloads are looked for

}

/// One request of libcurl and what it fills.
struct HttpClient::Transfer {
    Transfer(const std::string& url, std::size_t mostBytes, bool followsRedirections)
        : request(curl_easy_init()), mostBytes(mostBytes) {
        const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(request, option, value); };
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, long(followsRedirections));
        set(CURLOPT_MAXREDIRS, REDIRECTIONS);
        set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(mostBytes));
        set(CURLOPT_FAILONERROR, 1L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L); // whoever leaves doesn't wait for a name server
        set(CURLOPT_CONNECTTIMEOUT, SILENT_SECONDS);
        set(CURLOPT_LOW_SPEED_LIMIT, SLOWEST);
        set(CURLOPT_LOW_SPEED_TIME, SILENT_SECONDS);
        set(CURLOPT_ERRORBUFFER, errorText);
        set(CURLOPT_PRIVATE, this);
        set(CURLOPT_WRITEFUNCTION, &TakeBody);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, &TakeHeader);
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
        set(CURLOPT_XFERINFODATA, this);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    ~Transfer() { curl_easy_cleanup(request); }

    void End(CURLcode result) {
        if (result != CURLE_OK) // players are told a code from this text, and a port or a duration is none
            download->error = result == CURLE_HTTP_RETURNED_ERROR ? errorText : curl_easy_strerror(result);
        else
            download->progress = 1;
        download->reason = *errorText ? errorText : download->error;
        download->hasTimedOut = result == CURLE_OPERATION_TIMEDOUT;
        download->isTooLarge |= result == CURLE_FILESIZE_EXCEEDED;
        download->isDone = true;
        download->pending.reset();
    }

    static std::size_t TakeBody(const char* bytes, std::size_t, std::size_t size, void* self) {
        const Transfer& transfer = *static_cast<Transfer*>(self);
        std::string& body = transfer.download->body;
        transfer.download->isTooLarge = size > transfer.mostBytes - body.size();
        const bool isTaken = !transfer.download->isTooLarge && Guard("download", [&] { body.append(bytes, size); });
        return isTaken ? size : 0; // which ends it as a failure
    }

    static std::size_t TakeHeader(const char* bytes, std::size_t, std::size_t size, void* self) {
        auto& headers = static_cast<Transfer*>(self)->download->headers;
        std::string line(bytes, size);
        line.erase(line.find_last_not_of("\r\n") + 1);
        const std::size_t colon = line.find(':');
        if (line.starts_with("HTTP/")) {
            headers = {{"STATUS", line}}; // a redirection's headers are forgotten
        } else if (colon != line.npos) {
            const std::string name = ToUpper(line.substr(0, colon));
            headers[name] = line.substr(std::min(line.find_first_not_of(' ', colon + 1), line.size()));
        }
        return size;
    }

    static int TakeProgress(void* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
        constexpr double MUCH = 1'000'000; // bytes. Without a total it still moves with each of them, and never ends
        static_cast<Transfer*>(self)->download->progress =
            total > 0 ? float(double(now) / double(total)) : float(double(now) / (double(now) + MUCH));
        return 0;
    }

    CURL* request;
    const std::size_t mostBytes;
    std::shared_ptr<HttpDownload> download = std::make_shared<HttpDownload>();
    char errorText[CURL_ERROR_SIZE] = "";
};

HttpClient::HttpClient(std::size_t mostAtOnce) : mostAtOnce(mostAtOnce) {}

HttpClient::~HttpClient() {
    if (!worker.joinable())
        return;
    {
        const std::lock_guard lock(mutex);
        isOver = true;
    }
    curl_multi_wakeup(transfers);
    worker.join();
    curl_multi_cleanup(transfers);
}

std::shared_ptr<const HttpDownload> HttpClient::Get(const std::string& url, std::size_t mostBytes,
                                                    bool followsRedirections) {
    if (!worker.joinable()) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        transfers = curl_multi_init();
        worker = std::thread([this] { Run(); });
    }
    auto transfer = std::make_unique<Transfer>(url, mostBytes, followsRedirections);
    std::shared_ptr<const HttpDownload> download = transfer->download;
    {
        const std::lock_guard lock(mutex);
        added.push_back(std::move(transfer));
    }
    curl_multi_wakeup(transfers);
    return download;
}

void HttpClient::Run() {
    const auto isRunning = [this] {
        const std::lock_guard lock(mutex);
        return !isOver;
    };
    while (isRunning()) {
        DropAbandoned();
        int count = 0;
        curl_multi_perform(transfers, &count);
        TakeDone();
        TakeNew(); // the poll ends at once when there is one
        curl_multi_poll(transfers, nullptr, 0, running.empty() ? INT_MAX : LONGEST_WAIT, nullptr);
    }
    for (const auto& transfer : running)
        curl_multi_remove_handle(transfers, transfer->request);
    running.clear();
}

void HttpClient::TakeNew() {
    const std::lock_guard lock(mutex);
    for (; !added.empty() && running.size() < mostAtOnce; added.pop_front()) {
        curl_multi_add_handle(transfers, added.front()->request);
        running.push_back(std::move(added.front()));
    }
}

void HttpClient::DropAbandoned() {
    std::erase_if(running, [this](const auto& transfer) {
        const bool isAbandoned = transfer->download.use_count() == 1;
        if (isAbandoned)
            curl_multi_remove_handle(transfers, transfer->request);
        return isAbandoned;
    });
}

void HttpClient::TakeDone() {
    int left = 0;
    while (const CURLMsg* const message = curl_multi_info_read(transfers, &left)) {
        const auto transfer = std::ranges::find(running, message->easy_handle, &Transfer::request);
        const CURLcode result = message->data.result;
        curl_multi_remove_handle(transfers, (*transfer)->request);
        (*transfer)->End(result);
        running.erase(transfer);
    }
}
