#include "engine/format/Languages.hpp"

#include <algorithm>
#include <array>

namespace {

const std::array<Languages::Row, std::size_t(Language::Count)>& Table() {
    static const std::array<Languages::Row, std::size_t(Language::Count)> rows{{
        {"en", "ja-JP", "jp", {".", ",", "yyyy/MM/dd"}}, // before anybody has chosen
        {"ja", "ja-JP", "jp", {".", ",", "yyyy/MM/dd"}},
        {"en", "en-US", "en", {".", ",", "M/d/yyyy"}},
        {"fr", "fr-FR", "fr", {",", "\u00A0", "dd/MM/yyyy"}},
        {"zh", "zh-TW", "tc", {".", ",", "yyyy/M/d"}},
        {"pt", "pt-BR", "br", {",", ".", "dd/MM/yyyy"}},
        {"es", "es", "mx", {",", ".", "dd/MM/yyyy"}},
    }};
    return rows;
}

}

const Languages::Row& Languages::Of(Language language) {
    return Table().at(std::size_t(language));
}

Language Languages::Find(const std::string& code) {
    const std::vector<Language> all = All();
    const auto found = std::ranges::find(all, code, [](Language language) { return Of(language).code; });
    return found == all.end() ? Language::None : *found;
}

std::vector<Language> Languages::All() {
    std::vector<Language> all;
    for (int number = 1; number < int(Language::Count); number++)
        all.push_back(Language(number));
    return all;
}

std::vector<std::string> Languages::Codes() {
    std::vector<std::string> codes;
    for (const Language language : All())
        codes.emplace_back(Of(language).code);
    return codes;
}
