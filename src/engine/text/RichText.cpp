#include "engine/text/RichText.hpp"

#include "engine/records/Cipher.hpp"

#include <array>
#include <charconv>
#include <map>
#include <utility>

namespace {

/// What looks like one of our tags, where it stands in the text.
struct Tag {
    std::size_t start, end;
    std::string_view name, value;
    bool isClosing = false;
    bool hasPartner = false;
};

/// Changes the look as an opening tag says. False when it is no tag of ours.
bool Restyle(const Tag& tag, TextRun& run) {
    if (tag.name == "b" || tag.name == "i") {
        (tag.name == "b" ? run.isBold : run.isItalic) = true;
        return tag.value.empty();
    }
    if (tag.name == "color") {
        run.color = ParseColor(tag.value);
        return run.color.has_value();
    }
    int size = 0;
    const char* const end = tag.value.data() + tag.value.size();
    const auto read = std::from_chars(tag.value.data(), end, size);
    run.size = static_cast<float>(size);
    return tag.name == "size" && read.ec == std::errc() && read.ptr == end && size > 0;
}

std::vector<Tag> FindTags(std::string_view text) {
    std::vector<Tag> tags;
    for (std::size_t start = text.find('<'); start != text.npos; start = text.find('<', start + 1)) {
        const std::size_t end = text.find_first_of("<>", start + 1);
        if (end == text.npos)
            break;
        if (text[end] == '<')
            continue;
        std::string_view inner = text.substr(start + 1, end - start - 1);
        Tag tag{.start = start, .end = end + 1, .name = {}, .value = {}, .isClosing = inner.starts_with('/')};
        inner.remove_prefix(tag.isClosing ? 1 : 0);
        const std::size_t equals = inner.find('=');
        tag.name = inner.substr(0, equals);
        tag.value = equals == inner.npos ? std::string_view() : inner.substr(equals + 1);
        if (tag.value.size() > 1 && tag.value.starts_with('"') && tag.value.ends_with('"'))
            tag.value = tag.value.substr(1, tag.value.size() - 2);
        TextRun look;
        if (tag.isClosing ? equals == inner.npos : Restyle(tag, look))
            tags.push_back(tag);
    }
    return tags;
}

/// An end belongs to the nearest open tag of its name; what was opened in between stays without an end.
void MatchTags(std::vector<Tag>& tags) {
    std::map<std::string_view, int> openOfName;
    std::vector<Tag*> open;
    for (Tag& tag : tags) {
        if (!tag.isClosing) {
            open.push_back(&tag);
            openOfName[tag.name]++;
            continue;
        }
        while (openOfName[tag.name] > 0 && !tag.hasPartner) {
            Tag& last = *open.back();
            open.pop_back();
            openOfName[last.name]--;
            last.hasPartner = tag.hasPartner = last.name == tag.name;
        }
    }
}

}

std::vector<TextRun> ParseRichText(std::string_view text, const TextRun& base) {
    std::vector<Tag> tags = FindTags(text);
    MatchTags(tags);
    std::vector<TextRun> looks{base}, runs;
    std::size_t shownTo = 0;
    const auto addRun = [&](std::size_t end) {
        if (end == shownTo)
            return;
        runs.push_back(looks.back());
        runs.back().text = text.substr(shownTo, end - shownTo);
    };
    for (const Tag& tag : tags) {
        if (!tag.hasPartner)
            continue;
        addRun(tag.start);
        shownTo = tag.end;
        if (tag.isClosing)
            looks.pop_back();
        else
            Restyle(tag, looks.emplace_back(looks.back()));
    }
    addRun(text.size());
    return runs;
}

std::optional<Color> ParseColor(std::string_view text) {
    static constexpr std::array<std::pair<std::string_view, Color>, 9> NAMES{{
        {"black", {0, 0, 0, 1}},
        {"white", {1, 1, 1, 1}},
        {"red", {1, 0, 0, 1}},
        {"green", {0, 0.5f, 0, 1}},
        {"blue", {0, 0, 1, 1}},
        {"yellow", {1, 1, 0, 1}},
        {"orange", {1, 0.65f, 0, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}},
        {"cyan", {0, 1, 1, 1}},
    }};
    for (const auto& [name, color] : NAMES)
        if (name == text)
            return color;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9))
        return std::nullopt;
    const std::optional<std::string> parts = FromHex(text.substr(1));
    if (!parts)
        return std::nullopt;
    const auto part = [&parts](std::size_t i) {
        return static_cast<float>(static_cast<std::uint8_t>((*parts)[i])) / 255;
    };
    return Color{part(0), part(1), part(2), parts->size() > 3 ? part(3) : 1};
}
