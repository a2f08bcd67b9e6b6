#include "shell/web/WebAddress.hpp"

#include "engine/format/Format.hpp"
#include "engine/records/Cipher.hpp"

#include <algorithm>
#include <cctype>

namespace {

std::string Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); i++) {
        const auto escaped = text[i] == '%' && i + 2 < text.size() ? FromHex(text.substr(i + 1, 2)) : std::nullopt;
        plain += escaped ? escaped->front() : text[i];
        i += escaped ? 2 : 0;
    }
    return plain;
}

}

std::string WebAddress::Escape(const std::string& text) {
    std::string escaped;
    for (const char letter : text) {
        const auto code = static_cast<unsigned char>(letter);
        const bool isPlain =
            code < 0x80 && (std::isalnum(code) || std::string_view("-._~").find(letter) != std::string_view::npos);
        escaped += isPlain ? std::string(1, letter) : Format("%{0:X2}", {std::int64_t(code)});
    }
    return escaped;
}

std::string WebAddress::GetValue(const std::string& address, const std::string& name) {
    const std::size_t start = address.find('?');
    if (start == address.npos)
        return "";
    std::string_view query = std::string_view(address).substr(start + 1);
    query = query.substr(0, query.find('#'));
    while (!query.empty()) {
        const std::string_view pair = query.substr(0, query.find('&'));
        query.remove_prefix(std::min(pair.size() + 1, query.size()));
        if (pair.starts_with(name + "="))
            return Unescape(pair.substr(name.size() + 1));
    }
    return "";
}

bool WebAddress::IsOn(const std::string& address, const std::string& server) {
    return address.starts_with(server) &&
           (address.size() == server.size() ||
            std::string_view("/?#").find(address[server.size()]) != std::string_view::npos);
}
