#include "requests/HttpCode.hpp"

#include "engine/http/HttpDownload.hpp"

#include <regex>

int HttpCodeOf(const HttpDownload& download) {
    static const std::regex CODE(R"(\d{3}(?!\d))");
    const auto status = download.Headers().find("STATUS");
    std::smatch found;
    const bool isFound = status != download.Headers().end() && std::regex_search(status->second, found, CODE);
    return isFound ? std::stoi(found.str()) : 0;
}
