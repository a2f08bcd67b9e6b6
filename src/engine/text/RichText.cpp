#include "engine/text/RichText.hpp"

#include <array>
#include <charconv>
#include <utility>

namespace {

struct Tag {
    std::string_view name, value;
    std::size_t length; // with its brackets
};

std::optional<Tag> ReadTag(std::string_view text) {
    const std::size_t end = text.find('>');
    if (!text.starts_with('<') || end == text.npos)
        return std::nullopt;
    const std::string_view inner = text.substr(1, end - 1);
    const std::size_t equals = inner.find('=');
    std::string_view value = equals == inner.npos ? std::string_view() : inner.substr(equals + 1);
    if (value.size() > 1 && value.starts_with('"') && value.ends_with('"'))
        value = value.substr(1, value.size() - 2);
    return Tag{inner.substr(0, equals), value, end + 1};
}

/// The look inside the tag; nothing when it is no tag of ours.
std::optional<TextRun> Restyle(const Tag& tag, TextRun run) {
    if (tag.name == "b" && tag.value.empty()) {
        run.isBold = true;
    } else if (tag.name == "i" && tag.value.empty()) {
        run.isItalic = true;
    } else if (tag.name == "color") {
        run.color = ParseColor(tag.value);
        if (!run.color)
            return std::nullopt;
    } else if (tag.name == "size") {
        int size = 0;
        const auto read = std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), size);
        if (read.ec != std::errc() || size <= 0)
            return std::nullopt;
        run.size = static_cast<float>(size);
    } else {
        return std::nullopt;
    }
    return run;
}

/// The matching end, past tags of the same name that stand in between.
std::size_t FindEnd(std::string_view text, std::string_view name) {
    const std::string closing = "</" + std::string(name) + ">";
    int depth = 1;
    for (std::size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
        const std::string_view rest = text.substr(at);
        if (rest.starts_with(closing) && --depth == 0)
            return at;
        if (const auto tag = ReadTag(rest); tag && tag->name == name)
            depth++;
    }
    return text.npos;
}

void Parse(std::string_view text, const TextRun& style, std::vector<TextRun>& runs) {
    TextRun plain = style;
    plain.text.clear();
    const auto finishPlain = [&] {
        if (!plain.text.empty())
            runs.push_back(plain);
        plain.text.clear();
    };
    while (!text.empty()) {
        const auto tag = ReadTag(text);
        const auto inner = tag ? Restyle(*tag, style) : std::nullopt;
        const std::string_view behind = tag ? text.substr(tag->length) : std::string_view();
        const std::size_t end = inner ? FindEnd(behind, tag->name) : text.npos;
        if (end == text.npos) {
            plain.text += text[0];
            text.remove_prefix(1);
            continue;
        }
        finishPlain();
        Parse(behind.substr(0, end), *inner, runs);
        text = behind.substr(end + tag->name.size() + std::string_view("</>").size());
    }
    finishPlain();
}

}

std::vector<TextRun> ParseRichText(std::string_view text, const TextRun& base) {
    std::vector<TextRun> runs;
    Parse(text, base, runs);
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
    std::array<float, 4> parts{0, 0, 0, 1};
    for (std::size_t i = 0; 2 * i + 2 < text.size(); i++) {
        unsigned part = 0;
        const char* const digits = text.data() + 1 + 2 * i;
        if (std::from_chars(digits, digits + 2, part, 16).ptr != digits + 2)
            return std::nullopt;
        parts[i] = static_cast<float>(part) / 255;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}
