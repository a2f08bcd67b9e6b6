#include "requests/HttpCode.hpp"

#include "engine/http/HttpDownload.hpp"

#include <regex>

namespace {

/// The first three digits that no other follows; 0 when there are none.
int CodeIn(const std::string& text) {
    static const std::regex CODE(R"(\d{3}(?!\d))");
    std::smatch found;
    return std::regex_search(text, found, CODE) ? std::stoi(found.str()) : 0;
}

}

int HttpCodeOf(const HttpDownload& download) {
    const auto status = download.Headers().find("STATUS");
    return status == download.Headers().end() ? 0 : CodeIn(status->second);
}

int FailureCodeOf(const HttpDownload& download) {
    if (const int code = HttpCodeOf(download); code > 0)
        return code;
    const int code = CodeIn(download.Error());
    return code > 0 ? 1000 + code : 0;
}
