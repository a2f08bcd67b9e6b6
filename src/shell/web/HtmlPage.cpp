#include "shell/web/HtmlPage.hpp"

#include "engine/text/Ascii.hpp"
#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <filesystem>
#include <optional>

namespace {

constexpr std::string_view BLANKS = " \t\r\n";

/// Whether its letters are small or not; else where the text ends.
std::size_t FindWord(std::string_view text, std::string_view smallWord) {
    const auto found =
        std::ranges::search(text, smallWord, {}, [](unsigned char letter) { return std::tolower(letter); });
    return static_cast<std::size_t>(found.begin() - text.begin());
}

/// The character of "&#8217;" or "&#x2019;"; nothing when the text begins with none.
std::optional<char32_t> NumberedCharacter(std::string_view text) {
    constexpr char32_t HARD_BLANK = 0xA0;
    const std::size_t semicolon = text.starts_with("&#") ? text.find(';') : text.npos;
    if (semicolon == text.npos)
        return std::nullopt;
    text = text.substr(2, semicolon - 2);
    const bool isHex = text.starts_with('x') || text.starts_with('X');
    text.remove_prefix(isHex ? 1 : 0);
    std::uint32_t number = 0;
    const char* const end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number, isHex ? 16 : 10);
    if (read.ec != std::errc() || read.ptr != end)
        return std::nullopt;
    return number == HARD_BLANK ? U' ' : char32_t(number);
}

std::string Unescape(std::string_view text) {
    constexpr std::array<std::pair<std::string_view, std::string_view>, 5> ENTITIES{
        {{"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}, {"&amp;", "&"}}};
    std::string plain;
    while (!text.empty()) {
        if (const std::optional<char32_t> numbered = NumberedCharacter(text)) {
            plain += ToUtf8(*numbered);
            text.remove_prefix(text.find(';') + 1);
            continue;
        }
        const auto entity =
            std::ranges::find_if(ENTITIES, [text](const auto& entry) { return text.starts_with(entry.first); });
        const bool isEntity = entity != ENTITIES.end();
        plain += isEntity ? entity->second : text.substr(0, 1);
        text.remove_prefix(isEntity ? entity->first.size() : 1);
    }
    return plain;
}

/// What stands between the brackets: "/p", "a href='…'".
struct Tag {
    std::string name; // in small letters, with the slash
    std::string_view inside;

    explicit Tag(std::string_view inside)
        : name(ToLower(std::string(inside.substr(0, inside.find_first_of(" \t\r\n/", 1))))), inside(inside) {}

    std::string Address() const {
        constexpr std::string_view NAME = "href=";
        const std::size_t start = FindWord(inside, NAME);
        if (start == inside.size())
            return "";
        const std::string_view value = inside.substr(start + NAME.size());
        const bool isQuoted = value.starts_with('"') || value.starts_with('\'');
        const std::size_t end = isQuoted ? value.find(value.front(), 1) : value.find_first_of(BLANKS);
        return Unescape(isQuoted ? value.substr(1, end == value.npos ? end : end - 1) : value.substr(0, end));
    }
};

class Reader {
public:
    HtmlPage Read(std::string_view html) {
        while (!html.empty()) {
            const std::size_t open = std::min(html.find('<'), html.size());
            const bool isComment = html.substr(open).starts_with("<!--");
            const std::size_t close = isComment ? html.find("-->", open) : html.find('>', open);
            if (close == html.npos)
                break;
            AddText(html.substr(0, open));
            if (isComment) {
                html.remove_prefix(close + 3);
                continue;
            }
            const Tag tag(html.substr(open + 1, close - open - 1));
            html.remove_prefix(close + 1);
            if (tag.name == "script" || tag.name == "style")
                html.remove_prefix(FindWord(html, "</" + tag.name));
            else
                Take(tag);
        }
        AddText(html);
        EndBlock();
        return std::move(page);
    }

private:
    /// Blanks and line ends are one blank, as in a browser.
    void AddText(std::string_view text) {
        for (const char letter : Unescape(text)) {
            const bool isBlank = BLANKS.find(letter) != BLANKS.npos;
            if (!isBlank)
                block.text += letter;
            else if (!block.text.empty() && block.text.back() != ' ' && block.text.back() != '\n')
                block.text += ' ';
        }
    }

    void Take(const Tag& tag) {
        constexpr std::array ENDS{"p", "div", "li", "tr", "h1", "h2", "h3", "h4", "ul", "ol", "table", "title", "body"};
        const std::string_view name = std::string_view(tag.name).substr(tag.name.starts_with('/') ? 1 : 0);
        if (name == "br")
            block.text += '\n';
        else if (tag.name == "a")
            BeginLink(tag.Address());
        else if (std::ranges::find(ENDS, name) != ENDS.end())
            EndBlock();
        if (tag.name.size() == 2 && tag.name[0] == 'h' && std::isdigit(static_cast<unsigned char>(tag.name[1])))
            block.isHeading = true;
        if (tag.name == "li")
            block.isItem = true;
    }

    /// One to a place on the same page leads nowhere: all of it can be read.
    void BeginLink(const std::string& address) {
        if (address.empty() || address.starts_with('#'))
            return;
        if (!block.link.empty())
            EndBlock();
        block.link = address;
    }

    void EndBlock() {
        block.text.erase(block.text.find_last_not_of(" \n") + 1);
        if (!block.text.empty())
            page.blocks.push_back(block);
        block = {};
    }

    HtmlPage page;
    HtmlPage::Block block;
};

}

HtmlPage HtmlPage::Parse(std::string_view html) {
    return Reader().Read(html);
}

std::string HtmlPage::Follow(const std::string& link, const std::string& pageAddress) {
    const std::size_t scheme = pageAddress.find("://");
    const bool isWhole = link.substr(0, link.find_first_of("/?#")).find(':') != link.npos;
    if (scheme == pageAddress.npos || isWhole)
        return link;
    if (link.starts_with("//"))
        return pageAddress.substr(0, scheme + 1) + link;
    const std::string page = pageAddress.substr(0, pageAddress.find_first_of("?#"));
    if (link.starts_with('?'))
        return page + link;
    const std::size_t host = std::min(page.find('/', scheme + 3), page.size());
    const std::size_t query = std::min(link.find_first_of("?#"), link.size());
    const std::filesystem::path folder = std::filesystem::path("/" + page.substr(host)).parent_path();
    const std::filesystem::path way = "/" / folder / link.substr(0, query);
    return page.substr(0, host) + way.lexically_normal().generic_string() + link.substr(query);
}
